// Mixes the voices (one per playing sound). The game thread sends commands, and the audio thread pulls
// samples.
#pragma once
#include "runtime/sound/Sound.h"

#include <mutex>

class Mixer {
public:
    static constexpr int WITHOUT_END = -1;

    /// Starts or updates one voice. A voice that gets no further commands keeps playing and is
    /// removed when its sound ends.
    struct Command {
        std::uint32_t voice; // an id chosen by the caller
        double volume;
        bool paused = false;
        bool stopped = false;
        // Only for starting a new voice:
        Sound sound = {};
        std::size_t firstFrame = 0; // the audio frame to start from
        int repeats = 0; // how often the sound plays again after the first time, or WITHOUT_END
    };

    void execute(const std::vector<Command>& commands);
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
