#include "game/features/inventory/bubbles/SelectBubbleContent.h"

#include "game/core/LayoutHelper.h"
#include "game/features/inventory/BuySetHalfCommand.h"
#include "game/features/inventory/bubbles/DauberPreview.h"
#include "game/features/inventory/bubbles/VoiceoverPreview.h"
#include "game/features/rewards/CardsIconView.h"
#include "game/models/skinning/SkinningData.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/addViews.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/display/Scale9Image.h"

namespace {

// In design pixels; positions are centres.
constexpr double LEFT_X = 124, RIGHT_X = BubbleContentBase::PAGE_WIDTH - LEFT_X;
constexpr double PANEL_WIDTH = 204, PANEL_HEIGHT = 201, PANEL_Y = 223, PREVIEW_Y = 203, BUTTON_Y = 315;

/// The same image for every card back.
class CardPreview : public View {
public:
    CardPreview()
    {
        const Image* card = addChild(UIConstructor::icon("buy_cards/card_green", 0.77));
        place(addChild(UIConstructor::icon("buy_cards/checkmark", 0.72)), 42, 33);
        setPivot(card->width() / 2, 72 * pxScale()); // it is taller than the panel and ends behind the button
    }
};

void addPanel(View* page, double x)
{
    Scale9Image* panel = page->addChild(make<Scale9Image>(
        commonTexture("dialogs/inventory/dot_square"), ResizeUtils::getScaledRect(13, 14, 61, 59)));
    panel->setTiled(true);
    panel->setEnsureSeamlessTiling(true);
    panel->setWidth(PANEL_WIDTH * pxScale());
    panel->setHeight(PANEL_HEIGHT * pxScale());
    panel->setTint(0xdddddd);
    panel->setTouchable(false);
    place(panel, x - PANEL_WIDTH / 2, PANEL_Y - PANEL_HEIGHT / 2);
}

void addButton(View* page, const XButtonStyle& style, const char* text, double x, Callback<> onTriggered)
{
    XButton* button = page->addChild(make<XButton>(style, text));
    button->centerPivot();
    place(button, x, BUTTON_Y);
    button->addEventListener(View::TRIGGERED, {page, [onTriggered] { onTriggered(); }});
}

}

void SelectBubbleContent::resetSampleVoiceoverPlayed()
{
    VoiceoverPreview::Playback* playback = shared<VoiceoverPreview::Playback>();
    playback->sampleVoiceoverPlayed = false;
    playback->overlayHidden = false;
}

void SelectBubbleContent::cleanLastPlayedVoiceoverId()
{
    shared<VoiceoverPreview::Playback>()->lastPlayedVoiceoverId = -1;
}

void SelectBubbleContent::stopCurrentPreviewVoiceover(int time)
{
    VoiceoverPreview::Playback* playback = shared<VoiceoverPreview::Playback>();
    playback->overlayHidden = true;
    playback->stopLastSample(time);
}

void SelectBubbleContent::setCard(Ref<ICardData> card)
{
    BubbleContentBase::setCard(std::move(card));
    invalidate(DATA);
}

void SelectBubbleContent::initialize()
{
    BubbleContentBase::initialize();
    addPanel(this, LEFT_X);
    addPanel(this, RIGHT_X);
    cardsIcon_ =
        addChild(make<CardsIconView>(CardsIconView::ONE_FLAMED_CARD, CardsIconView::COLOR_ORANGE, 0));
    place(cardsIcon_, RIGHT_X - 58, 132);
    previewHolder_ = addChild(make<View>());
    place(previewHolder_, LEFT_X, PREVIEW_Y);
    addButton(this, XButtonStyle::GreenSelect, "SELECT", LEFT_X, {this, &SelectBubbleContent::onSelect});
    addButton(this, XButtonStyle::OrangeBurn, "BURN", RIGHT_X, {this, &SelectBubbleContent::onBurn});
}

void SelectBubbleContent::draw()
{
    BubbleContentBase::draw();
    if (!isInvalid(DATA))
        return;
    setHeaderButton(card() && BuySetHalfCommand::halfForSale(*card()) ? "buttons/circle_red_query" : "");
    updatePreview();
    cardsIcon_->setCount(card() ? card()->quantity() : 0);
}

void SelectBubbleContent::updatePreview()
{
    SkinningData* skinning = gameManager()->skinningData();
    switch (card() ? card()->type() : 0) {
    case protocol::DAUB_ICON:
        return usePreview<DauberPreview>()->setDauber(skinning->loadDauberSkin(card()->id()));
    case protocol::VOICEOVER:
        return usePreview<VoiceoverPreview>()->setVoiceover(skinning->loadVoiceover(card()->id()));
    case protocol::CARD:
        skinning->loadCardSkin(card()->id());
        usePreview<CardPreview>();
        return;
    default:
        return removePreview();
    }
}

template <class Preview>
Preview* SelectBubbleContent::usePreview()
{
    if (!dynamic_cast<Preview*>(preview_.get())) {
        removePreview();
        preview_ = previewHolder_->addChild(make<Preview>());
    }
    return static_cast<Preview*>(preview_.get());
}

void SelectBubbleContent::removePreview()
{
    if (preview_)
        std::exchange(preview_, nullptr)->destroy();
}

void SelectBubbleContent::onSelect()
{
    if (card())
        gameManager()->skinningData()->applyCustomizer(card());
    dispatchEvent(CLOSE, true);
}

void SelectBubbleContent::onBurn()
{
    if (card() && card()->defaultItem())
        showRefusal("YOU CAN'T BURN DEFAULTS!", 590);
    else
        dispatchEvent(EVENT_SHOW_BURN_CONTENT);
}
