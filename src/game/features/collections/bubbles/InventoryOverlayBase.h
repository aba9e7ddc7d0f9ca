// The card overlay, shown when the player taps a card in the collections or inventory screen: the darkened screen, a
// copy of the card, and a speech bubble with actions beside it.
#pragma once
#include "game/features/collections/cards/ICardRenderer.h"

class Button;
class CardSelectorView;
class ImageAssetContainer;
class InventoryBubbleContent;
class SpeechBubble;

/// The owning screen sizes it to cover the stage.
class InventoryOverlayBase : public Control {
public:
    /// Dispatched when a button in the speech bubble closes the overlay, but not when a tap on the dark screen does.
    static constexpr EventType<> CLOSE{"close"};

    /// Shows the overlay for the tapped card. `renderer` is the card's tile. If the overlay is already open, it changes
    /// to this card.
    void showOverlay(ICardRenderer* renderer);

protected:
    void initialize() override;
    void draw() override;

private:
    void placeBubble();
    void showCardCopy();
    void hide();
    void pulse(); // animates the speech bubble when it switches to other actions

    Weak<ICardRenderer> renderer_;
    Ref<Button> dim_; // darkens the screen; a tap on it closes the overlay
    Ref<ImageAssetContainer> cardCopy_;
    Ref<CardSelectorView> selectionFrame_; // shown if the card is the selected customizer
    Ref<SpeechBubble> bubble_;
    Ref<InventoryBubbleContent> content_;
};
