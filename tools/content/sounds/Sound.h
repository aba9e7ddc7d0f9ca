// A sound as samples, with measurements and MP3 encoding.
#pragma once
#include <array>
#include <string>
#include <vector>

struct Sound {
    static constexpr int rate = 44'100;

    std::array<std::vector<float>, 2> sides; // left and right; the right one is empty for mono
    bool loop = false; // loops seamlessly

    std::size_t length() const { return sides[0].size(); }
    double seconds() const { return double(length()) / rate; }
};

/// Objective measurements of a sound.
struct SoundMeasure {
    explicit SoundMeasure(const Sound& sound);

    double level = 0; // of the loudest 0.4 s, in dB; 0 is full scale
    double peak = 0; // in dB
    double start = 0; // seconds of leading silence
    double tail = 0; // level of the last 20 ms, in dB
    double centre = 0; // spectral centroid, in Hz
    double low = 0; // share of the energy below 200 Hz, which small speakers cannot play
    double seam = 0; // jump from the last sample to the first, relative to the largest jump inside
};

/// Normalizes the loudest 0.4 s to `level` and soft-limits peaks above -3 dB.
void setLevel(Sound& sound, double level);

/// Raises or lowers the frequencies around `hertz` by `gain` dB, about an octave and a half to each side.
void equalize(Sound& sound, double hertz, double gain);

/// Encodes a gapless MP3.
std::string mp3(const Sound& sound);
