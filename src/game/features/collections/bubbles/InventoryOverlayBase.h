// The card overlay, shown when the player taps a card in the collections or inventory screen: the darkened screen, a
// copy of the card, and a speech bubble with actions beside it.
#pragma once
#include "game/features/collections/cards/ICardRenderer.h"

class Button;
class CardSelectorView;
class ImageAssetContainer;
class InventoryBubbleContent;
class SpeechBubble;

/// Not a base class, despite its name. The owning screen sizes it to cover the stage.
class InventoryOverlayBase : public Control {
public:
    /// The overlay was closed from within its speech bubble.
    static constexpr EventType<> CLOSE{"close"};

    /// Shows the overlay for the tapped card. `renderer` is the card's tile. May be called again while the overlay is
    /// open.
    void showOverlay(ICardRenderer* renderer);

protected:
    void initialize() override;
    void draw() override;

private:
    void placeBubble();
    void showCardCopy();
    void hide();
    void pulse(); // animates the speech bubble when its page changes

    Weak<ICardRenderer> renderer_;
    Ref<Button> dim_; // darkens the screen; a tap on it closes the overlay
    Ref<ImageAssetContainer> cardCopy_;
    Ref<CardSelectorView> selectionFrame_; // shown if the card is the selected customizer
    Ref<SpeechBubble> bubble_;
    Ref<InventoryBubbleContent> content_;
};
