// Delayed calls and tweens in bundles, so that a view can end all of its own at once.
#pragma once
#include "runtime/core/Tween.h"

/// The ids are those of the animation clock. Each view takes a name of its own for its bundle.
struct DelayCallUtils {
    static void add(ClockId id, const std::string& bundle = "common");
    static void cleanBundle(const std::string& bundle);
    static void cleanAll();
};
