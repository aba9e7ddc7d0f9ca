// A switch for simulations of many thousand plays, which would otherwise spend their time on analytics events.
#pragma once
#include "runtime/core/Resettable.h"

/// While it is set, events are left empty and dropped. The game never sets it.
inline Resettable<bool> analyticsMuted{false};
