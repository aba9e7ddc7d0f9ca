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

    Mixer mixer;

private:
    std::uint32_t device_;
};
