#include "game/features/collections/CollectionPageRewardDialog.h"

#include "game/Constants.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/progressEvents.h"
#include "game/core/LayoutHelper.h"
#include "game/core/Settings.h"
#include "game/core/StringUtils.h"
#include "game/features/collections/ClaimCollectionPageReward.h"
#include "game/features/profile/TrophyRenderer.h"
#include "game/features/rewards/CollectCommodities.h"
#include "game/features/rewards/PlayerValueView.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/features/social/FacebookConnectDialog.h"
#include "game/features/tournament/PostTournamentPhoto.h"
#include "game/models/collections/Collection.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "game/ui/addViews.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/widgets/AnimatedImageAssetContainer.h"

namespace {

constexpr double LOBBY_BARS_DELAY = 0.5;
constexpr const char* SHARE_TEXT = "WOW! Just look at this trophy I got in Pellora Bingo! "
                                   "Collect cards and get your trophies, too!";

// Design pixels (720p), relative to the card
constexpr double CARD_WIDTH = 757, CARD_HEIGHT = 486;
constexpr double CARD_Y = 108; // relative to the dialog
constexpr Point TROPHY{200, 172}, REWARD{540, 56}; // their centres
constexpr Point CASH{440, 140}, POWERUPS{440, 240}; // the centres of their icons
constexpr double BONUS_TITLE_Y = 345, BONUS_Y = 418;

void addCentred(View* card, Ref<View> view, Point at)
{
    view->centerPivot();
    place(view, at);
    card->addChild(std::move(view));
}

void addValuePlate(View* card, std::string_view icon, int iconShiftY, std::uint32_t value, Point at)
{
    auto plate = make<PlayerValueView>(icon, iconShiftY);
    place(plate, at);
    plate->show(int(value), 0);
    card->addChild(std::move(plate));
}

bool canShare()
{
    return PlatformServices::interceptor()->shareAvailable();
}

bool isConnected()
{
    return PlatformServices::facebookManager()->isConnected();
}

}

CollectionPageRewardDialog::CollectionPageRewardDialog(
    CollectionPage* collectionPage, Callback<> onDialogClose)
    : BaseDialog(DialogProperties::COLLECTION_PAGE_COMPLETED)
    , collectionPage_(collectionPage)
    , onDialogClose_(std::move(onDialogClose))
{
    properties().title = "PAGE COMPLETED";
}

// A round start drops waiting dialogs. The page must then be offered again: until it is claimed it stays the
// current page, and no card of the next page can drop.
CollectionPageRewardDialog::~CollectionPageRewardDialog()
{
    if (collectionPage_->completed() && !collectionPage_->completionMarked())
        collectionPage_->setNeedToShowTrophyWindow(true);
}

void CollectionPageRewardDialog::initialize()
{
    BaseDialog::initialize();
    if (collectionPage_->completionMarked())
        return close();
    createContent();
    createButton();
    grantRewards();
}

void CollectionPageRewardDialog::createContent()
{
    content_ = addToFadeList(addChild(make<View>()));
    addPanel(content_, "dialogs/collections/card_background", {0, 0, CARD_WIDTH, CARD_HEIGHT}, {16, 16, 8, 8})
        ->setAlpha(0.2);

    auto trophy = make<AnimatedImageAssetContainer>();
    trophy->setSource(Ref(collectionPage_->trophyImage()));
    trophy->setPivot(HAlign::center, VAlign::center);
    trophy->setImageSize(TrophyRenderer::IMAGE_WIDTH, TrophyRenderer::IMAGE_HEIGHT);
    trophy->setScale(1.25);
    place(trophy, TROPHY);
    content_->addChild(std::move(trophy));

    addCentred(content_, make<XTextField>(0, 0, XTextFieldStyle::getWalrus(44), "REWARD"), REWARD);
    addValuePlate(content_, "bars/medium/cash", -4, collectionPage_->getCashReward(), CASH);
    addValuePlate(content_, "bars/medium/energy", 0, collectionPage_->getPowerupReward(), POWERUPS);
    const XTextFieldStyle style = XTextFieldStyle::getChateaudeGarage(31);
    addCentred(content_, makeText("TROPHY BONUS:", style, 756), {CARD_WIDTH / 2, BONUS_TITLE_Y});
    addCentred(content_, makeText(bonusText(), style, 756), {CARD_WIDTH / 2, BONUS_Y});
}

std::string CollectionPageRewardDialog::bonusText() const
{
    static constexpr const char* templates[]{
        "+{0}% Extra Score Points\nIn {1} Tourney",
        "+{0}% Cash Bonus Payout\nin {1} Tourney",
        "+{0}% Extra XP Earned\nIn {1} Tourney",
        "-{0}% Bingo Cards Cost\nin {1} Tourney",
    };
    const protocol::ModificatorMessage* effect = collectionPage_->getPermanentEffect();
    if (!effect || effect->type() < protocol::SCORE_MOD || effect->type() > protocol::DISCOUNT_MOD)
        return "";
    return StringUtils::upperCase(StringUtils::substitute(templates[effect->type() - protocol::SCORE_MOD],
        effect->quantity(), collectionPage_->collection()->name()));
}

void CollectionPageRewardDialog::createButton()
{
    const bool shares = canShare() || isConnected();
    button_ = addChild(shares ? make<XButton>(XButtonStyle::LargeBlueButtonStyle, "SHARE")
                              : make<XButton>(XButtonStyle::DialogBigGreenButtonStyle, Constants::BTN_OK));
    button_->centerPivot();
    if (shares)
        button_->addEventListener(
            TRIGGERED, {this, &CollectionPageRewardDialog::shareButton_triggeredHandler});
    else
        button_->addEventListener(TRIGGERED, {this, &CollectionPageRewardDialog::close});
}

void CollectionPageRewardDialog::grantRewards()
{
    const auto prizes = make<CollectCommodities>(collectionPage_->prizes(), "collectionPage",
        gameManager()->powerupModel()->collectionPageDropTable(), false);
    prizes->execute();
    make<ClaimCollectionPageReward>(collectionPage_)->execute();
    gameManager()->analyticsManager()->sendDeltaDNAEvent(
        DDNACollectionPageCompleted(*collectionPage_, prizes->powerupDropResult().value_or(PowerupCounts())));
}

void CollectionPageRewardDialog::resize()
{
    BaseDialog::resize();
    if (!content_)
        return;
    content_->setPosition((backgroundWidth() - CARD_WIDTH * pxScale()) / 2, CARD_Y * pxScale());
    button_->setPosition(backgroundWidth() / 2, bottomButtonY());
}

void CollectionPageRewardDialog::close()
{
    BaseDialog::close();
    std::exchange(onDialogClose_, {})();
    make<UpdateLobbyBarsTrueValue>(LOBBY_BARS_DELAY)->execute();
}

// The screenshot still shows the dialog, because its close animation has only just started.
void CollectionPageRewardDialog::shareButton_triggeredHandler()
{
    close();
    if (canShare())
        PostTournamentPhoto::shareStage(SHARE_TEXT, Settings::instance()->shareLink());
    else if (isConnected())
        PlatformServices::facebookManager()->share(collectionPage_->opengraphURL(), SHARE_TEXT);
    else
        DialogsManager::addDialog(make<FacebookConnectDialog>());
}
