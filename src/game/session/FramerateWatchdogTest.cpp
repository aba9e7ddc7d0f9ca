#include "game/session/FramerateWatchdog.h"

#include "runtime/core/Phase.h"
#include "runtime/core/time.h"
#include "runtime/display/Filter.h"
#include "testing/GameViewTest.h"

namespace {

class FramerateWatchdogTest : public GameViewTest {
protected:
    FramerateWatchdogTest() { watchdog->initialize(); }
    ~FramerateWatchdogTest() override { Filter::optionalOn = true; }

    void run(int framerate, double seconds)
    {
        for (int frame = 0; frame < framerate * seconds; ++frame) {
            time.pass(1000.0 / framerate);
            displayPhase.run();
        }
    }

    HeldTime time;
    Ref<FramerateWatchdog> watchdog = make<FramerateWatchdog>();
};

TEST_F(FramerateWatchdogTest, disablesOptionalFiltersAfterSixSlowSeconds)
{
    run(60, 3);
    run(40, 5);
    run(60, 2);
    EXPECT_TRUE(Filter::optionalOn) << "it has recovered";
    run(40, 5);
    EXPECT_TRUE(Filter::optionalOn);
    run(40, 3);
    EXPECT_FALSE(Filter::optionalOn);
}

TEST_F(FramerateWatchdogTest, pauseDoesNotCountAsLowFramerate)
{
    for (int i = 0; i < 10; ++i) {
        run(60, 1.5);
        time.pass(20'000);
    }
    run(60, 10);
    EXPECT_TRUE(Filter::optionalOn);
}

}
