// A bounded loop for tests that play until something happens.
#pragma once

/// Calls `step` until `done` holds. Fails the test if that takes more than 1000 steps.
inline void repeatUntil(const std::function<bool()>& done, const std::function<void()>& step)
{
    for (int steps = 0; !done(); ++steps) {
        if (steps == 1000)
            FAIL() << "The awaited state was not reached";
        step();
    }
}
