#include "game/features/offers/MultipartOfferDialog.h"

#include "game/Constants.h"
#include "game/core/LayoutHelper.h"
#include "game/features/offers/OfferChestPackRenderer.h"
#include "game/features/offers/offerPurchases.h"
#include "game/features/rewards/ShowReservedDrops.h"
#include "game/features/tournament/TournamentResultDialog.h"
#include "game/models/offers/OfferManager.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/widgets/StarTitle.h"
#include "runtime/core/Clock.h"
#include "runtime/core/numbers.h"
#include "runtime/display/Image.h"
#include "runtime/display/Quad.h"

#include <ranges>

namespace {

using Progress = OfferItemsPack::PurchaseProgress;

// Design pixels
constexpr double ITEM_PACKS_GAP = 70, PACKS_PADDING_TOP = 137, SEPARATORS_Y = 573, COUNTDOWN_Y = 650;

OfferManager* manager()
{
    return gameManager()->offerManager();
}

/// A pack bought with real money looks bought only after its rewards were shown.
bool looksBought(const OfferItemsPack& pack)
{
    return manager()->isPackBought(pack) && pack.purchaseProgress() != Progress::PURCHASE_PROGRESS_WAIT;
}

}

MultipartOfferDialog::MultipartOfferDialog(
    bool callStoreOnHide, OfferPackRenderer::Background offerPackRendererBackgroundType)
    : OfferDialogBase(callStoreOnHide, {Constants::OFFER_EXPIRES_STRING, "day", 34})
    , offerPackRendererBackgroundType_(offerPackRendererBackgroundType)
    , rendererSize_(OfferPackRenderer::sizeOf(offerPackRendererBackgroundType))
{
}

MultipartOfferDialog::~MultipartOfferDialog() = default;

void MultipartOfferDialog::onOfferUpdate()
{
    if (offer_ && offer_ == manager()->currentOffer())
        return refreshPacks();
    if (offer_ || !checkIsCurrentOfferExists())
        return close();
    takeCurrentOffer();
    offerChanged();
}

void MultipartOfferDialog::offerChanged()
{
    // Normally, a pack's progress is completed when the player closes its rewards dialog. Complete it here in case that
    // dialog was removed early.
    for (OfferItemsPack* pack : offer_->rewards())
        if (manager()->isPackBought(*pack))
            pack->setPurchaseProgress(Progress::PURCHASE_PROGRESS_COMPLETE);
    offer_->addEventListener(
        OfferItem::EVENT_PACK_PURCHASED_CHANGE, {this, &MultipartOfferDialog::refreshPacks});
    if (const CommodityItem* bonus = offer_->bonusCommodityItem) {
        awardChestType_ = toInt32(leadingNumber(bonus->subType));
        awardChestCount_ = bonus->quantity;
    }
}

/// Packs without a store item come with the others.
bool MultipartOfferDialog::allPacksBought() const
{
    return std::ranges::all_of(offer_->rewards(),
        [](const OfferItemsPack* pack) { return !pack->storeItem() || looksBought(*pack); });
}

int MultipartOfferDialog::bonusRemainCount() const
{
    if (awardChestCount_ <= 1)
        return 0;
    return awardChestCount_
        - manager()->getFromClientData(offer_->id, OfferManager::PROPERTY_BONUS_COUNTER).toInt32();
}

void MultipartOfferDialog::build()
{
    addTitle();
    manager()->resetRewardsAlignIndex();
    for (OfferItemsPack* pack : offer_->rewards()) {
        packs_.emplace_back(rewardsContainer_->addChild(
            make<OfferPackRenderer>(pack, offerPackRendererBackgroundType_, looksBought(*pack))));
        packs_.back()->validate();
        if (pack != offer_->rewards().back())
            separators_.emplace_back(addSeparator("offers/icon_plus"));
    }
    if (offer_->bonusCommodityItem)
        addBonus();
    if (!allPacksBought())
        addCountdown();
}

void MultipartOfferDialog::addBonus()
{
    separators_.emplace_back(addSeparator("offers/icon_equal"));
    bonusView_ = rewardsContainer_->addChild(
        make<OfferChestPackRenderer>(awardChestType_, awardChestCount_, offerPackRendererBackgroundType_,
            bonusRemainCount(), allPacksBought(), Callback<>(this, &MultipartOfferDialog::takeBonusChest)));
    bonusView_->validate();
}

void MultipartOfferDialog::refreshPacks()
{
    if (phase_ != Phase::shown)
        return;
    for (OfferPackRenderer* pack : packs_)
        pack->setIsPurchased(looksBought(*pack->itemsPack()));
    if (bonusView_)
        bonusView_->setIsComplete(allPacksBought());
    if (allPacksBought())
        removeCountdown();
}

void MultipartOfferDialog::resize()
{
    const double px = pxScale(), gap = ITEM_PACKS_GAP * px, step = rendererSize_.x + gap;
    placeCloseButton((PACKS_PADDING_TOP * px - overHeight()) / 2);
    starTitle_->setY(58 * px - overHeight() / 2);
    if (timerLabel_)
        timerLabel_->setPosition(WIDTH * px / 2, COUNTDOWN_Y * px + overHeight() / 2);

    double x = (WIDTH * px - double(separators_.size()) * step) / 2;
    const double y = PACKS_PADDING_TOP * px + rendererSize_.y / 2;
    for (std::size_t index = 0; index < packs_.size(); ++index, x += step) {
        packs_[index]->setPosition(x, y);
        if (index < separators_.size())
            separators_[index]->setPosition(x + step / 2, SEPARATORS_Y * px);
    }
    if (bonusView_)
        bonusView_->setPosition(x, y);
}

void MultipartOfferDialog::tweenAppear()
{
    fadeQuad_->setAlpha(0);
    animationClock.tween(fadeQuad_, 0.23).to(ALPHA, 1);
    double delay = 0.4;
    for (std::size_t index = 0; index < packs_.size(); ++index, delay += 0.15) {
        dropInTile(packs_[index], delay);
        packs_[index]->tweenAppear(delay);
        if (index < separators_.size())
            popInSeparator(separators_[index], 1.2 + 0.2 * double(index));
    }
    if (bonusView_) {
        dropInTile(bonusView_, delay + 1.1);
        bonusView_->tweenAppear(delay + 1.1);
    }
    animationClock.delayedCall(delay + 1.25, {this, [this] { tweenJumpPacks(); }});

    dropInTitle(0.3, 25);
    if (timerLabel_) {
        animationClock.tween(timerLabel_, 0.25, Ease::outBack)
            .to(ALPHA, 1)
            .to(Y, timerLabel_->y())
            .after(0.1);
        timerLabel_->setAlpha(0);
        timerLabel_->setY(300 * pxScale());
    }
    fadeInCloseButton(1.5, 0.5);
}

void MultipartOfferDialog::dropInTile(View* tile, double delay)
{
    const double y = tile->y();
    tile->setY(hiddenTileY(rendererSize_.y));
    tile->setScaleX(0.85);
    tile->setScaleY(1.1);
    animationClock.tween(tile, 0.119, Ease::out)
        .to(Y, y + 35 * pxScale())
        .after(delay)
        .then(0.07, Ease::out)
        .to(SCALE_X, 1.1)
        .to(SCALE_Y, 0.95)
        .to(Y, y + 55 * pxScale())
        .then(0.315, Ease::outBack)
        .to(SCALE_X, 1)
        .to(SCALE_Y, 1)
        .to(Y, y);
}

void MultipartOfferDialog::tweenJumpPacks(double delay)
{
    if (phase_ != Phase::shown)
        return;
    const double y = PACKS_PADDING_TOP * pxScale() + rendererSize_.y / 2;
    for (OfferPackRenderer* pack : packs_ | std::views::reverse) {
        animationClock.tween(pack, 0.06, Ease::out)
            .to(Y, y - 15 * pxScale())
            .after(delay)
            .then(0.11, Ease::in)
            .to(Y, y);
        pack->tweenJump();
        delay += 0.04;
    }
}

void MultipartOfferDialog::tweenHide()
{
    if (bonusView_)
        liftAway(bonusView_, rendererSize_.y, 0.1);
    for (std::size_t fromRight = 1; fromRight <= packs_.size(); ++fromRight) {
        const std::size_t index = packs_.size() - fromRight;
        if (index < separators_.size())
            shrinkAway(separators_[index], 0.3, 0.11 * double(fromRight - 1));
        liftAway(packs_[index], rendererSize_.y, 0.1 + 0.11 * double(fromRight));
        packs_[index]->tweenHide(0.15 * double(fromRight));
    }
    if (timerLabel_)
        animationClock.tween(timerLabel_, 0.15, Ease::out).to(ALPHA, 0).to(Y, 450 * pxScale()).after(0.3);
}

void MultipartOfferDialog::removeDialog()
{
    OfferDialogBase::removeDialog();
    if (callShowReservedDropsOnClose_)
        make<ShowReservedDrops>(0.5)->execute();
}

// takeOfferBonusChest() records the chest as taken and opens it. If the game ends during the delay before that, the
// player can still take the chest later.
void MultipartOfferDialog::takeBonusChest()
{
    constexpr double CHEST_DELAY = 0.5;
    callStoreOnHide_ = false;
    callShowReservedDropsOnClose_ = false;
    backdropHideDelay_ = CHEST_DELAY + 0.1; // the chest's own backdrop has faded in by then
    DialogsManager::closeAll(DialogsManager::isAny<TournamentResultDialog>);
    animationClock.delayedCall(
        CHEST_DELAY, always([offer = offer_, type = awardChestType_] { takeOfferBonusChest(offer, type); }));
}
