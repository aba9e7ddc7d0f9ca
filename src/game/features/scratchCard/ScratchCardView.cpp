/*
 * Shows two kinds of card as the front and back of one card, using a single set of child views.
 * flipTo() turns the card until its edge faces the player, lets showFace() exchange textures,
 * colours and price, and then completes the turn. The view keeps only a pointer to its kind, so a
 * kind must outlive the view, as the two constants returned by ofTab() do.
 */
#include "game/features/scratchCard/ScratchCardView.h"

#include "game/GameManager.h"
#include "game/features/scratchCard/scratchCardLook.h"
#include "game/models/scratchCard/ScratchCardModel.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/designPixels.h"
#include "game/ui/widgets/ShowNoMoneyPopup.h"
#include "runtime/core/Clock.h"

#include <numbers>

namespace {

constexpr ScratchCardKind X20{ScratchCardModel::X20_CARD_TYPE, "green_background", "big_logo_20x",
    "green_foreground", "rules_20x", 0xeffe00, 0xeffe00, ShowNoMoneyPopup::PURPLE, true};
constexpr ScratchCardKind X50{ScratchCardModel::X50_CARD_TYPE, "purple_background", "big_logo_50x",
    "purple_foreground", "rules_50x", 0xea00ff, 0xf583ff, ShowNoMoneyPopup::GREEN, false};

// In design pixels from the card's top left corner. The backgrounds are drawn to match.
constexpr Point LOGO{20, 14}, BODY{600, 48};
// The columns are given by their middle, the captions and controls by their top edge.
constexpr double BUY_COLUMN = 166, WIN_COLUMN = 430, CAPTION_Y = 366, CONTROL_Y = 410;
constexpr double BUTTON_LIP = 10;

double turnOf(const ScratchCardKind& kind)
{
    // The kind on the back is at rest after half a turn.
    return kind.isOnBack ? std::numbers::pi : 0;
}

}

const ScratchCardKind& ScratchCardKind::ofTab(bool isLeft)
{
    return isLeft ? X50 : X20;
}

Ref<View> scratchCardPriceTag(std::int32_t price)
{
    auto tag = make<View>();
    Image* icon = tag->addChild(UIConstructor::icon("bars/cash", 0.9));
    // Icon and label are both centred on y = 0, so they line up even if their heights differ.
    icon->setY(-icon->height() / 2);
    XTextField* label =
        tag->addChild(make<XTextField>(0, 0, scratchCard::outlined(48), std::to_string(price)));
    label->setAutoSize(AutoSize::both);
    label->setPosition(icon->width() + 6 * pxScale(), -label->height() / 2);
    // The tag lies on the buy button and must leave the touches to it.
    tag->setTouchable(false);
    return tag;
}

ScratchCardView::ScratchCardView(const ScratchCardKind& kind)
    : kind_(&kind)
    , background_(make<Image>(scratchCard::texture(kind.background)))
    , logo_(make<Image>(scratchCard::texture(kind.logo)))
    , buyButton_(make<Button>(make<Image>(scratchCard::texture("button"))))
    , plaque_(make<WinningsPlaque>(kind.plaqueColor))
    , body_(make<ScratchCardBody>(scratchCard::texture(kind.foil)))
{
    const double px = pxScale();
    // The pivot in the middle makes showFace() mirror the content in place.
    addChild(content_)->setPivot(CARD_WIDTH / 2 * px, CARD_HEIGHT / 2 * px);
    content_->addChild(background_);
    place(content_->addChild(logo_), LOGO);
    buyButton_->setHandCursor(true);
    buyButton_->setScaleWhenDown(0.9);
    // The button needs its final size before the label and the column are placed by it.
    buyButton_->validate();
    // Leaving out the lip puts the label 5 design pixels above the middle of the whole button.
    buyButton_->addChild(buyLabel_)->setPosition(
        buyButton_->width() / 2, (buyButton_->height() - BUTTON_LIP * px) / 2);
    addColumn(BUY_COLUMN, "PLAY FOR:", buyButton_);
    winLabel_ = addColumn(WIN_COLUMN, "WIN:", plaque_);
    place(content_->addChild(body_), BODY);
    // showFace() writes to the win label, the plaque and the body, so it must come after they have
    // been created.
    showFace(kind);
    setTurnX(turnOf(kind));
}

XTextField* ScratchCardView::addColumn(double middle, std::string caption, Ref<Control> control)
{
    // A control 200 design pixels wide in the column at 166 starts at 66.
    const double px = pxScale(), x = middle * px - control->width() / 2;
    content_->addChild(control)->setPosition(x, CONTROL_Y * px);
    XTextField* label = content_->addChild(make<XTextField>(
        control->width(), (CONTROL_Y - CAPTION_Y) * px, scratchCard::outlined(32), std::move(caption)));
    label->setPosition(x, CAPTION_Y * px);
    return label;
}

void ScratchCardView::flipTo(const ScratchCardKind& kind, Callback<> onEdge)
{
    // flip_ holds whichever half of the turn is running, so a new flip can interrupt both. If the
    // old flip has not reached the edge, its onEdge is not called.
    animationClock.cancel(flip_);
    // Both directions pass through a quarter turn, where the card is seen edge-on and the change
    // of face does not show.
    flip_ = animationClock.tween(this, 0.3, Ease::in)
                .to(TURN_X, std::numbers::pi / 2)
                .onComplete({this, [this, &kind, onEdge] {
        showFace(kind);
        flip_ = animationClock.tween(this, 0.4, Ease::outBack).to(TURN_X, turnOf(kind)).id();
        onEdge();
    }}).id();
}

void ScratchCardView::showFace(const ScratchCardKind& kind)
{
    // refreshBuyButton() reads kind_, so the new kind must be stored before that call.
    kind_ = &kind;
    // Half a turn about the horizontal axis leaves the back upside down, and the negative scale
    // cancels this.
    content_->setScaleY(kind.isOnBack ? -1 : 1);
    background_->setTexture(scratchCard::texture(kind.background));
    logo_->setTexture(scratchCard::texture(kind.logo));
    winLabel_->setTextStyle(scratchCard::outlined(32, kind.winLabelColor));
    plaque_->setBaseColor(kind.plaqueColor);
    body_->setScratchOffTexture(scratchCard::texture(kind.foil));
    refreshBuyButton();
}

void ScratchCardView::refreshBuyButton()
{
    const ScratchCardModel* model = gameManager()->scratchCardModel();
    buyLabel_->removeChildren();
    // A free card takes precedence over the price.
    if (model->hasBonusScratch(kind_->cardType))
        buyLabel_->addChild(
            make<XTextField>(buyButton_->width(), buyButton_->height(), scratchCard::outlined(48), "FREE"));
    else
        buyLabel_->addChild(scratchCardPriceTag(model->getPricePerScratch(kind_->cardType)));
    // The word and the price tag differ in size, so the pivot is set again after each change to
    // keep the label centred on its fixed position.
    buyLabel_->centerPivot();
}
