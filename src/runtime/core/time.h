// What the clocks of the machine say. A test holds them and lets time pass by hand.
#pragma once

/// Milliseconds since the process started; never goes back.
std::int64_t uptime();
/// Milliseconds since 1970, as the machine is set.
std::int64_t wallTime();

/// While one lives, both clocks stand still but for pass().
class HeldTime {
public:
    HeldTime();
    ~HeldTime();
    HeldTime(const HeldTime&) = delete;
    HeldTime& operator=(const HeldTime&) = delete;

    void pass(double milliseconds);
};
