// System clocks. Tests can freeze them and advance them manually.
#pragma once

/// Returns monotonic milliseconds since the process started.
std::int64_t uptime();
/// Returns milliseconds since the Unix epoch, by the system clock.
std::int64_t wallTime();

/// Freezes both clocks for its lifetime; only pass() advances them.
class HeldTime {
public:
    HeldTime();
    ~HeldTime();
    HeldTime(const HeldTime&) = delete;
    HeldTime& operator=(const HeldTime&) = delete;

    void pass(double milliseconds);
};
