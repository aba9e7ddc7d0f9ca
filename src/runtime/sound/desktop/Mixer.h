// Mixes the voices (one per playing sound). The game thread sends commands, and the audio thread pulls
// samples.
#pragma once
#include "runtime/sound/VoiceCommand.h"

#include <mutex>

class Mixer {
public:
    void execute(const std::vector<VoiceCommand>& commands);
    /// Writes interleaved stereo. Volume changes are ramped over the buffer to avoid clicks.
    void mix(std::span<float> out);

private:
    struct Voice {
        std::uint32_t id;
        Sound sound;
        std::size_t frame;
        int repeats;
        float volume = -1; // negative until first mixed
        float nextVolume = 0;
        bool paused = false;
        bool stopped = false;
    };

    static void add(Voice& voice, std::span<float> out);

    std::mutex mutex_; // guards the members below
    std::vector<Voice> voices_;
};
