#include "game/features/offers/SaleBadgeView.h"

#include "game/features/offers/OfferCountdown.h"
#include "game/models/offers/OfferBadgeType.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/core/time.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"

namespace {

class SaleBadgeViewTest : public GameViewTest {
protected:
    SaleBadgeViewTest() { badge->setPosition(200, 200); }

    void pass(int milliseconds)
    {
        for (int passed = 0; passed < milliseconds; passed += 100) {
            time.pass(100);
            timers.run();
            pulseClock.advance(0.1);
            wait(0.1);
        }
    }

    std::string visibleText() const
    {
        std::string text;
        for (const XTextField* label : findViews<XTextField>(badge))
            text += label->visible() ? label->text() : "";
        return text;
    }

    HeldTime time;
    int taps = 0;
    SaleBadgeView* badge = stage->addChild(make<SaleBadgeView>(SaleBadgeView::TYPE_BIG,
        OfferBadgeType::defaultTable(), 101, Texture(), "", always([this] { ++taps; }), 1, 100));
};

TEST_F(SaleBadgeViewTest, textFollowsThePercentOrTheCustomString)
{
    EXPECT_EQ(visibleText(), "101%MORE");
    badge->setPercent(100);
    EXPECT_EQ(visibleText(), "100%OFF");
    badge->setProperties(100, OfferBadgeType::defaultTable(), {}, "free!");
    EXPECT_EQ(visibleText(), "free!");
}

TEST_F(SaleBadgeViewTest, jumpsTheGivenNumberOfTimes)
{
    badge->showJump(1500, 3, 4000);
    pass(1700);
    for (const bool jumps : {true, true, true, false}) {
        EXPECT_EQ(EffectsManager::isJumping(findView<Image>(badge)), jumps);
        pass(4000);
    }
}

TEST_F(SaleBadgeViewTest, tapsAreDebounced)
{
    for (const int pause : {500, 300, 0}) {
        tap({200, 200});
        pass(pause);
    }
    EXPECT_EQ(taps, 2);
}

TEST(OfferCountdown, showsDaysFromOneDayOn)
{
    for (const auto& [seconds, text] :
        {std::pair(0, "00:00:00"), {86399, "23:59:59"}, {90061, "1 d 01:01:01"}})
        EXPECT_EQ(OfferCountdown::textFor({"", "d", 35}, seconds), text);
}

}
