// Starts or changes a voice of the sound device. There is one voice per playing sound.
#pragma once
#include "runtime/sound/Sound.h"

/// A voice that gets no further commands keeps playing and is removed when its sound ends.
struct VoiceCommand {
    static constexpr int WITHOUT_END = -1;

    std::uint32_t voice; // an id chosen by the caller
    double volume;
    bool paused = false;
    bool stopped = false;
    // Only for starting a new voice:
    Sound sound = {};
    std::size_t firstFrame = 0; // the audio frame to start from, at SOUND_RATE
    int repeats = 0; // how often the sound plays again after the first time, or WITHOUT_END
};
