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

    /// On iOS, lets the audio of other apps play on and obeys the silent switch. Call it before creating the device.
    static void useAmbientPlayback();

    /// Tries to open a new device if the current one is gone, for example because the sound server has restarted.
    void replaceIfLost();

    Mixer mixer;

private:
    std::uint32_t open();

    std::uint32_t device_;
};
