// Adds up all that sounds at the moment. Two threads meet here: the game's gives orders, the device's takes samples.
#pragma once
#include "runtime/sound/Sound.h"

#include <mutex>

class Mixer {
public:
    static constexpr int WITHOUT_END = -1;

    /// What a voice is to do from now on. One that is not named goes on, and leaves when its sound has ended.
    struct Order {
        std::uint32_t voice;
        double volume;
        bool paused = false;
        bool stopped = false;
        // Only to begin a new voice:
        Sound sound = {};
        std::size_t firstFrame = 0;
        int repeats = 0;
    };

    void follow(const std::vector<Order>& orders);
    /// Left and right in turns. Volumes move evenly over the time that is asked for, so that none clicks.
    void mix(std::span<float> out);

private:
    struct Voice {
        std::uint32_t id;
        Sound sound;
        std::size_t frame;
        int repeats;
        float volume = -1; // below 0 until it is first heard
        float nextVolume = 0;
        bool paused = false;
        bool stopped = false;
    };

    static void add(Voice& voice, std::span<float> out);

    std::mutex mutex_; // guards what follows
    std::vector<Voice> voices_;
};
