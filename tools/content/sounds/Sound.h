// A sound as samples, its measures, and its way into an MP3.
#pragma once
#include <array>
#include <string>
#include <vector>

struct Sound {
    static constexpr int rate = 44'100;

    std::array<std::vector<float>, 2> sides; // left and right; the right one is empty when both are the same
    bool loop = false; // its end meets its beginning

    std::size_t length() const { return sides[0].size(); }
    double seconds() const { return double(length()) / rate; }
};

/// What can be told without ears.
struct SoundMeasure {
    explicit SoundMeasure(const Sound& sound);

    double level = 0; // of the loudest 0.4 s, in dB below full scale
    double peak = 0; // in dB
    double start = 0; // seconds until something is heard
    double tail = 0; // level of the last 20 ms, in dB
    double centre = 0; // of the spectrum, in Hz
    double low = 0; // share of the energy below 200 Hz, which small speakers leave out
    double seam = 0; // step from the last sample to the first, against the largest step inside
};

/// Brings the loudest 0.4 s to a level, and softly rounds off what would stick out over -3 dB.
void setLevel(Sound& sound, double level);

/// Decodes to exactly as many samples, without a gap at either end.
std::string mp3(const Sound& sound);
