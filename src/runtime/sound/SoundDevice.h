// The audio output device.
#pragma once
#include "runtime/sound/Mixer.h"

class SoundDevice {
public:
    /// Throws std::runtime_error if there is no audio device.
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
