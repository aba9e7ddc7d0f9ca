// The large PLAY below the cards of the lobby.
#pragma once
#include "game/ui/effects/JumpWithHintHelper.h"
#include "runtime/controls/Button.h"

/// Its x and y are its middle.
class PlayButton : public Button {
public:
    PlayButton();

    /// The scale at which it rests.
    void setBaseScale(double scale);
    // At once
    void show();
    void hide();
    /// It pops up out of nothing, and can be felt from then on.
    void appear(double delay);
    /// It is squeezed, and gone.
    void flatten();

private:
    /// No longer gives way under the finger.
    void letGo() { jumpHelper_->setEnabled(false); }
    void stop();
    void onAppeared();

    Ref<JumpWithHintHelper> jumpHelper_;
};
