// So much of a balance is the player's already, but the lobby's bars are to show it only after what he has won has
// been shown.
#pragma once
#include "runtime/core/Clock.h"

class ReservedCount : public Object {
public:
    std::int32_t count() const { return count_; }
    void setCount(std::int32_t count) { count_ = count; }
    /// After so many seconds the bars show the true balance. Takes the place of an earlier call.
    void clean(double delay);

private:
    void clear() { count_ = 0; }

    std::int32_t count_ = 0;
    ClockId delayedClear_ = 0;
};
