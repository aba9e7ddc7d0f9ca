// Groups delayed calls and tweens into named bundles, so that a view can cancel all of its own together.
#pragma once
#include "runtime/core/Tween.h"

/// The ids are those of delayed calls and tweens on the animation clock. Each view passes its own bundle name instead
/// of the default.
struct DelayCallUtils {
    static void add(ClockId id, const std::string& bundle = "common");
    /// Cancels the calls and tweens of the bundle.
    static void cleanBundle(const std::string& bundle);
    /// Cancels the calls and tweens of all bundles.
    static void cleanAll();
};
