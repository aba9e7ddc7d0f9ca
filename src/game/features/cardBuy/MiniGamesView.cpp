/*
 * Shows two buttons, each with a badge, and opens the chosen game as a dialog. initialize() builds
 * both tiles through addTile(), and draw() refreshes the badges or lays the tiles out, depending
 * on what is invalid. While on stage, the view also listens to both game models, so the badges
 * follow their changes. The owner supplies the scale, so there is no layout without it.
 */
#include "game/features/cardBuy/MiniGamesView.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/features/cardBuy/BuyCardsView.h"
#include "game/features/scratchCard/ScratchCardWindow.h"
#include "game/logging/sosTrace.h"
#include "game/models/scratchCard/ScratchCardModel.h"
#include "game/models/slots/SlotsModel.h"
#include "game/ui/dialogs/DialogsManager.h"

namespace {

// In design pixels
constexpr double TILE_GAP = 110, SLOT_RISE = 8;
// From a button's top right corner to its badge. The slot machine is arched, so its corner is empty.
constexpr Point SCRATCH_BADGE{14, 14}, SLOT_BADGE{40, 38};
constexpr double BADGE_SCALE = 1.2;

void showCount(AlertSignView* badge, int count)
{
    badge->setVisible(count > 0);
    badge->setText(std::to_string(count));
}

}

MiniGamesView::MiniGamesView(BuyCardsView* owner) : owner_(owner) { }

void MiniGamesView::setState(State state)
{
    // Only a real change invalidates. This marks STATE and not SIZE, so a change of state does not
    // lay out the tiles by itself.
    if (std::exchange(state_, state) != state)
        invalidate(STATE);
}

void MiniGamesView::initialize()
{
    scratch_ = addTile(make<Image>(AtlasAsset::ScratchCardAtlas()->getTexture("scratch_logo_50")),
        {this, &MiniGamesView::onScratchPressed});
    const auto preview = make<AnimationContainer>(MovieClipAsset::PackCommon());
    preview->playTimeline("slot_preview", true, true);
    slot_ = addTile(preview, {gameManager()->slotsModel(), &SlotsModel::showDialog});
}

MiniGamesView::Tile MiniGamesView::addTile(Ref<View> face, Callback<> onPress)
{
    // The badge is added after its button and is therefore drawn on top of it.
    const Tile tile{addChild(make<Button>(std::move(face))), addChild(make<AlertSignView>(""))};
    tile.button->setHandCursor(true);
    tile.button->addEventListener(TRIGGERED, {this, [onPress] {
        // A game's backdrop takes a moment to cover the chooser. A second tap would queue another game behind it.
        if (!DialogsManager::instance()->getDialogByClassInDialogList<MiniGameDialogBase>())
            onPress();
    }});
    // Validates the button now, so that its size is known when layOut() reads it.
    tile.button->validate();
    // Lets a tap on the badge reach the button underneath.
    tile.badge->setTouchable(false);
    return tile;
}

void MiniGamesView::stageChanged(bool shown)
{
    Control::stageChanged(shown);
    // Built from the object and a method, so the listener made on hiding matches the one added on
    // showing and can be removed.
    const Listener<void> refresh{this, &MiniGamesView::refreshBadges};
    if (shown) {
        gameManager()->scratchCardModel()->addEventListener(ScratchCardModel::CHANGE, refresh);
        gameManager()->slotsModel()->addEventListener(SlotsModel::CHANGE, refresh);
        // The models may have changed while the view was off stage and not listening.
        refreshBadges();
    } else {
        gameManager()->scratchCardModel()->removeEventListener(ScratchCardModel::CHANGE, refresh);
        gameManager()->slotsModel()->removeEventListener(SlotsModel::CHANGE, refresh);
    }
}

void MiniGamesView::draw()
{
    if (isInvalid(STATE))
        refreshBadges();
    if (isInvalid(SIZE) && state_ == STATE_CHOOSE && owner_)
        layOut();
}

void MiniGamesView::layOut()
{
    const double scale = owner_->backgroundScale(), unit = scale * pxScale();
    // The scales must be set before the widths are read below, because the centring uses the
    // scaled widths.
    scratch_.button->setScale(scale);
    slot_.button->setScale(scale);
    // Centres both buttons and the gap as one group. With a width of 1000, buttons of 300 and 200
    // and a unit of 1, x starts at 195. The scratch button ends at 495, its badge sits at 481, and
    // the slot button spans 605 to 805, leaving 195 on the right.
    double x = (ownWidth() - scratch_.button->width() - TILE_GAP * unit - slot_.button->width()) / 2;
    for (const auto& [tile, rise, badge] :
        {std::tuple(&scratch_, 0.0, SCRATCH_BADGE), {&slot_, SLOT_RISE, SLOT_BADGE}}) {
        const double y = (ownHeight() - tile->button->height()) / 2 - rise * unit;
        tile->button->setPosition(x, y);
        x += tile->button->width();
        tile->badge->setScale(BADGE_SCALE * scale);
        tile->badge->setPosition(x - badge.x * unit, y + badge.y * unit);
        x += TILE_GAP * unit;
    }
}

void MiniGamesView::refreshBadges()
{
    showCount(scratch_.badge, gameManager()->scratchCardModel()->totalBonusScratches());
    showCount(slot_.badge, gameManager()->slotsModel()->totalBonusSpins());
}

void MiniGamesView::onScratchPressed()
{
    const ScratchCardModel* model = gameManager()->scratchCardModel();
    const bool hasLow = model->isPlayable(ScratchCardModel::X20_CARD_TYPE);
    const bool hasHigh = model->isPlayable(ScratchCardModel::X50_CARD_TYPE);
    if (!hasLow && !hasHigh)
        return sosTrace("The scratch cards have no tables", SOSLog::WARNING);
    // The X50 card is the default when both are playable. Free plays only on the low card select
    // X20: 2 low and 0 high open X20, while 2 low and 1 high, or none at all, open X50. If just
    // one type is playable, that one opens regardless of free plays.
    const bool onlyLowIsFree = model->bonusScratchesLow() > 0 && model->bonusScratchesHigh() <= 0;
    DialogsManager::addDialog(
        make<ScratchCardWindow>(!hasHigh || (hasLow && onlyLowIsFree) ? ScratchCardModel::X20_CARD_TYPE
                                                                      : ScratchCardModel::X50_CARD_TYPE));
}
