// A synthesizer whose instruments consist of partials, noise and formants.
#pragma once
#include "Sound.h"

#include <string_view>

struct Instrument;

/// Returns null for an unknown name.
const Instrument* findInstrument(std::string_view name);

struct Note {
    double start = 0, length = 0; // in seconds
    std::vector<double> pitches; // in hertz; several make a glide
    double volume = .5, pan = 0; // pan: -1 is left, 1 is right
};

/// Returns how long a note rings after its end.
double releaseTime(const Instrument& instrument);

/// Mixes the note into the sound. The part beyond the end wraps to the start if `sound.loop` is set, and is otherwise
/// cut off.
void play(Sound& sound, const Instrument& instrument, const Note& note);
