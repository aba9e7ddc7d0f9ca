#include "game/net/TimeService.h"

#include "runtime/core/time.h"

namespace {

class TimeServiceTest : public testing::Test {
protected:
    void pass(int seconds)
    {
        for (; seconds > 0; --seconds) {
            time_.pass(1000);
            timers.run();
        }
    }

    HeldTime time_;
};

TEST_F(TimeServiceTest, followsTheServerAndNeverGoesBack)
{
    TimeService* service = TimeService::instance();
    EXPECT_FALSE(service->currentServerTime());
    EXPECT_EQ(TimeService::serverTimeMs(), wallTime());
    service->startTimer();
    service->startTimer();
    pass(1);
    EXPECT_FALSE(service->currentServerTime());

    service->setCurrentServerTime(1500);
    EXPECT_EQ(TimeService::serverTime(), 2U);
    service->setCurrentServerTime(1000);
    EXPECT_EQ(TimeService::serverTimeMs(), 1500);
    service->setCurrentServerTime(2000);
    EXPECT_EQ(TimeService::serverTime(), 2U);
    service->setCurrentServerTime(2001);
    EXPECT_EQ(TimeService::serverTime(), 3U);

    service->pause();
    pass(2);
    EXPECT_EQ(TimeService::serverTimeMs(), 4001);
    service->stopTimer();
    pass(2);
    EXPECT_EQ(TimeService::serverTimeMs(), 4001);
}

TEST_F(TimeServiceTest, ticksOncePerSecondUnlessPaused)
{
    int ticks = 0;
    const Callback<> count{TimeService::instance(), [&ticks] { ++ticks; }};
    TimeService::addOneSecondCallback(count);
    TimeService::addOneSecondCallback(count);
    pass(2);
    EXPECT_EQ(ticks, 2);
    TimeService::instance()->pause();
    pass(3);
    TimeService::instance()->resume();
    EXPECT_EQ(ticks, 2);
    pass(1);
    EXPECT_EQ(ticks, 3);
    TimeService::removeOneSecondCallback(count);
    EXPECT_FALSE(TimeService::hasOneSecondCallback(count));
    pass(1);
    EXPECT_EQ(ticks, 3);
}

}
