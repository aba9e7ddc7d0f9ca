// Dims the screen and shows a page's rewards in a speech bubble above that page's info button.
#pragma once
#include "runtime/controls/Button.h"

class CollectionContainer;
class CollectionPage;
class PageRewardBubbleContent;
class SpeechBubble;

/// The collections screen makes the overlay as large as the stage.
class PageRewardOverlay : public Control {
public:
    PageRewardOverlay() { setVisible(false); }

    /// `collectionContainer` is the view with the info button, at which the bubble points.
    void showOverlayForPage(CollectionPage* collectionPage, CollectionContainer* collectionContainer);
    /// Called when the player turns to another page. Updates the rewards in the bubble, or hides the overlay for null
    /// or the coming-soon page.
    void updateData(CollectionPage* collectionPage);

protected:
    void initialize() override;
    void draw() override;

private:
    Weak<CollectionContainer> collectionContainer_;
    Ref<Button> overlayTrigger_; // the dimmed area; a tap on it hides the overlay
    Ref<SpeechBubble> bubble_;
    Ref<PageRewardBubbleContent> content_;
};
