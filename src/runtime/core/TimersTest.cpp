#include "runtime/core/Timers.h"

#include "runtime/core/time.h"

namespace {

struct Bell : Object {
    void ring() { ++rung; }

    int rung = 0;
};

TEST(TimersTest, fireOnTimeAndSkipMissedTicks)
{
    HeldTime time;
    Timers timers;
    const auto bell = make<Bell>();
    const TimerId id = timers.start(100, {bell, &Bell::ring}, 3);
    const auto after = [&](double milliseconds) {
        time.pass(milliseconds);
        timers.run();
        return bell->rung;
    };
    EXPECT_EQ(after(99), 0);
    EXPECT_EQ(after(1), 1);
    EXPECT_EQ(after(950), 2) << "nine were missed, one is made up for";
    EXPECT_EQ(after(99), 2);
    EXPECT_TRUE(timers.running(id));
    EXPECT_EQ(after(1), 3);
    EXPECT_FALSE(timers.running(id));
    EXPECT_EQ(after(1000), 3) << "three times, as ordered";
}

TEST(TimersTest, canBeStoppedByATimerDueAtTheSameTime)
{
    HeldTime time;
    Timers timers;
    const auto bell = make<Bell>();
    TimerId second = 0;
    timers.once(10, {bell, [&] { timers.stop(second); }});
    second = timers.once(10, {bell, &Bell::ring});
    time.pass(10);
    timers.run();
    EXPECT_EQ(bell->rung, 0);
}

}
