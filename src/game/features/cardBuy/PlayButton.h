// The lobby's large PLAY button. It leads to the bingo cards on sale.
#pragma once
#include "game/ui/effects/JumpWithHintHelper.h"
#include "runtime/controls/Button.h"

/// Positioned by its centre.
class PlayButton : public Button {
public:
    PlayButton();

    /// Sets the scale that the button has when it isn't animating.
    void setBaseScale(double scale);
    // Show or hide without animation.
    void show();
    void hide();
    /// After `delay` seconds, scales the button up from zero and then enables its press feedback.
    void appear(double delay);
    /// Squashes the button until it disappears.
    void flatten();

private:
    /// Disables the press feedback.
    void disablePressFeedback() { jumpHelper_->setEnabled(false); }
    void stop();
    void onAppeared();

    Ref<JumpWithHintHelper> jumpHelper_;
};
