// The modal overlay for a tapped card: a dimmed screen, a copy of the card and a bubble beside it.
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
    /// A page has closed the bubble.
    static constexpr EventType<> CLOSE{"close"};

    /// May be called again, with the same or another tile.
    void showOverlay(ICardRenderer* renderer);

protected:
    void initialize() override;
    void draw() override;

private:
    void placeBubble();
    void showCardCopy();
    void hide();
    void pulse();

    Weak<ICardRenderer> renderer_;
    Ref<Button> dim_;
    Ref<ImageAssetContainer> cardCopy_;
    Ref<CardSelectorView> selectionMarker_;
    Ref<SpeechBubble> bubble_;
    Ref<InventoryBubbleContent> content_;
};
