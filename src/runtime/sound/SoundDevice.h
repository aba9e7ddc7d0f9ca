// The loudspeakers.
#pragma once
#include "runtime/sound/Mixer.h"

class SoundDevice {
public:
    /// Throws std::runtime_error when there are none.
    SoundDevice();
    ~SoundDevice();
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

    /// Asks systems with playback modes to mix the game with other audio and to obey the silent switch.
    static void useAmbientPlayback();

    Mixer mixer;

private:
    std::uint32_t device_;
};
