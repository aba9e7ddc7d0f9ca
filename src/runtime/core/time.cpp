#include "runtime/core/time.h"

namespace {

using std::chrono::steady_clock;
using std::chrono::system_clock;

const auto start = steady_clock::now();

struct Readings {
    double uptime, wallTime;
};

std::optional<Readings> held;

std::int64_t milliseconds(auto duration)
{
    return std::chrono::duration_cast<std::chrono::milliseconds>(duration).count();
}

}

std::int64_t uptime()
{
    return held ? std::int64_t(held->uptime) : milliseconds(steady_clock::now() - start);
}

std::int64_t wallTime()
{
    return held ? std::int64_t(held->wallTime) : milliseconds(system_clock::now().time_since_epoch());
}

HeldTime::HeldTime()
{
    // A fixed date, and whole seconds, so that a test doesn't depend on when it runs. Not 0, which often means "never".
    constexpr double startDate = 1'799'928'000'000; // 2027-01-14 12:00 UTC
    held = Readings{double(uptime() / 1000 + 1) * 1000, startDate};
}

HeldTime::~HeldTime()
{
    held.reset();
}

void HeldTime::pass(double milliseconds)
{
    held->uptime += milliseconds;
    held->wallTime += milliseconds;
}
