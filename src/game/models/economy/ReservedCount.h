// The part of a balance that is already credited but hidden from the lobby bars until the reward has been shown.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/core/addCounts.h"

class ReservedCount : public Object {
public:
    std::int32_t count() const { return count_; }
    void setCount(std::int32_t count) { count_ = count; }
    void add(std::int32_t change) { count_ = addCounts(count_, change); }
    /// Sets the count to 0 after `delay` seconds, so that the bars show the full balance. A new call replaces
    /// one whose delay has not ended.
    void clean(double delay);

private:
    void clear() { count_ = 0; }

    std::int32_t count_ = 0;
    ClockId delayedClear_ = 0;
};
