// Decoded sounds.
#pragma once
#include "runtime/sound/Sound.h"

struct SoundData {
    int channels = 1; // or 2, interleaved left and right
    std::vector<std::int16_t> samples;

    std::size_t frames() const { return samples.size() / std::size_t(channels); }
};
