// A step of every frame, for whoever has something to do in it.
#pragma once
#include "runtime/core/Callback.h"

/// Touches, then arrivals, timers, the per-frame event and the animation clock, then layout, then the picture.
class Phase {
public:
    /// Called in every frame, in the order of adding, until it is removed or its object has gone.
    void add(Callback<> step);
    void remove(const Callback<>& step);
    void run();

private:
    std::vector<Callback<>> steps_;
};

/// What sockets, files and other threads have brought is handed over.
extern Phase arrivals;
/// Controls that have changed are laid out, after everything has moved.
extern Phase layoutPhase;
/// Once for each picture that the player sees. On a slow device there are several frames to one.
extern Phase pictures;
