// The audio output device.
#pragma once
#include "runtime/sound/Mixer.h"

#include <future>

class SoundDevice {
public:
    /// Throws std::runtime_error if there is no audio device.
    SoundDevice();
    ~SoundDevice();
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

    /// On iOS, lets the audio of other apps play on and obeys the silent switch. Call it before creating the device.
    static void useAmbientPlayback();

    /// Replaces the device if it is gone, for example because the sound server has restarted. Call it regularly.
    void replaceIfLost();

    Mixer mixer;

private:
    std::uint32_t device_;
    std::future<std::uint32_t> replacement_; // valid while a device is being opened
};
