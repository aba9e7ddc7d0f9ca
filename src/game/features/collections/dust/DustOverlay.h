// Dims the screen and shows a speech bubble under the dust bar. The bubble offers to exchange dust for a chest.
#pragma once
#include "runtime/controls/Button.h"

class DustBar;
class DustBubbleContent;
class SpeechBubble;

/// The owning screen sizes it to cover the stage.
class DustOverlay : public Control {
public:
    /// Dispatched when the player has exchanged dust for a chest. The collections or inventory screen that shows the
    /// overlay then closes. A tap on the dimmed area just hides the overlay.
    static constexpr EventType<> CLOSE{"close"};

    void showOverlayForBar(DustBar* dustBar);

protected:
    void initialize() override;
    void draw() override;

private:
    void placeBubble();

    Weak<DustBar> dustBar_;
    Ref<Button> backdrop_;
    Ref<SpeechBubble> bubble_;
    Ref<DustBubbleContent> content_;
};
