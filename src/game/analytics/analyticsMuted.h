// Switches off analytics in tests that play a mini-game many thousand times, because the events would slow them down.
#pragma once
#include "runtime/core/Resettable.h"

/// While it is true, no analytics events are sent. Only tests set it.
inline Resettable<bool> analyticsMuted{false};
