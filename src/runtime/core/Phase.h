// A list of callbacks that run at a fixed point of every frame.
#pragma once
#include "runtime/core/Callback.h"

/// Frame order: touches, `arrivals` (I/O and worker results), timers, the per-frame event, the animation
/// clock, layout, `displayPhase`, drawing.
class Phase {
public:
    /// The callback runs every frame, in the order added, until it is removed or its owner is gone.
    void add(Callback<> step);
    void remove(const Callback<>& step);
    void run();

private:
    std::vector<Callback<>> steps_;
};

/// Delivers results from sockets, files and worker threads.
extern Phase arrivals;
/// Lays out invalidated controls, after all animation.
extern Phase layoutPhase;
/// Runs just before drawing, once per displayed frame, whereas the per-frame event occurs 60 times a second even on a
/// slow device.
extern Phase displayPhase;
