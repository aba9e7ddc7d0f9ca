// The orchestra: instruments made of partials, noise and formants.
#pragma once
#include "Sound.h"

#include <string_view>

struct Instrument;

/// None for an unknown name.
const Instrument* findInstrument(std::string_view name);

struct Note {
    double start = 0, length = 0; // in seconds
    std::vector<double> pitches; // in hertz; more than one glide into each other
    double volume = .5, pan = 0;
};

/// How long a note is heard after its end.
double releaseTime(const Instrument& instrument);

/// Adds the note to the sound. In a loop, what goes over the end comes in at the start.
void play(Sound& sound, const Instrument& instrument, const Note& note);
