// The side menu's toggles: sounds, falling snow and, on the web, full screen.
#pragma once
#include "runtime/controls/Control.h"

class LayoutGroup;

class SoundOptionsBlock : public Control {
protected:
    void initialize() override;

private:
    struct SoundSwitch;

    void addSoundSwitch(const SoundSwitch& sounds);
    void addSwitch(const char* icon, bool on, Listener<void> onPress);
    /// Sets the spacing of the toggles. `withSnow` is true if the snow toggle is one of them.
    void arrange(bool withSnow, bool withFullScreen);

    Ref<LayoutGroup> switches_;
};
