#include "game/features/chests/ChestPartsView.h"
#include "game/features/results/AnimatedResultsView.h"
#include "game/features/results/ChestAwardView.h"
#include "game/models/chests/ChestData.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/core/time.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"
#include "testing/freshLog.h"

namespace {

class ResultsViewsTest : public GameViewTest {
protected:
    AnimatedResultsView* counter()
    {
        return stage->addChild(make<AnimatedResultsView>(
            "RANK", "bars/rank", "#", always([this] { ++hits; }), -300, -300, false));
    }

    static std::string number(AnimatedResultsView* counter)
    {
        return findViews<XTextField>(counter).at(1)->text();
    }

    ChestAwardView* chest()
    {
        return stage->addChild(make<ChestAwardView>(always([this] { ++hits; })));
    }

    FreshLog log;
    int hits = 0;
};

TEST_F(ResultsViewsTest, zeroValueAppearsWithoutEffects)
{
    AnimatedResultsView* rank = counter();
    rank->show(0, 1);
    wait(1.15);
    EXPECT_EQ(number(rank), "");
    wait(0.1);
    EXPECT_EQ(number(rank), "#0");
    wait(2);
    EXPECT_EQ(findView<Image>(rank)->alpha(), 1);
    EXPECT_EQ(hits, 0);
    EXPECT_FALSE(log.has("round_results"));
}

TEST_F(ResultsViewsTest, numberOscillatesUntilValueIsKnown)
{
    struct Case {
        int value, amplitude, low, high;
    };
    for (const auto& [value, amplitude, low, high] : {Case{1, 200, 1, 101}, {50, 10, 45, 55}}) {
        AnimatedResultsView* rank = counter();
        rank->showOscillate(value, amplitude, 0.5);
        wait(2);
        int least = 1000, most = 0;
        for (int i = 0; i < 120; ++i) {
            wait(FRAME);
            least = std::min(least, rank->animatedValue());
            most = std::max(most, rank->animatedValue());
        }
        EXPECT_EQ(least, low);
        EXPECT_EQ(most, high);
        rank->show(7, 1, 20, "+5");
        wait(0.65);
        EXPECT_EQ(number(rank), "#7") << "without the delay";
        wait(1.65);
        EXPECT_EQ(number(rank), "#7") << "the extra value waits";
        wait(0.15);
        EXPECT_EQ(number(rank), "#+5");
        wait(1.5);
        EXPECT_EQ(number(rank), "#20");
    }
}

TEST_F(ResultsViewsTest, onlyAWonChestIsAnnounced)
{
    struct Case {
        int type;
        bool alert, skips;
        bool shown;
        int hits;
    };
    for (const Case& each :
        {Case{protocol::GOLD, false, false, true, 1}, {protocol::GOLD, false, true, true, 0},
            {0, false, false, false, 0}, {0, true, false, false, 0}}) {
        log.forget();
        hits = 0;
        ChestAwardView* view = chest();
        view->show(each.type, 3, each.alert);
        if (each.skips)
            view->skipFinishEffect();
        wait(0.9);
        EXPECT_FALSE(log.has("round_results_chests_v3"));
        wait(0.2);
        EXPECT_EQ(log.has("round_results_chests_v3"), each.shown) << "two seconds before";
        EXPECT_EQ(hits, 0);
        wait(2);
        EXPECT_EQ(!findViews<ChestPartsView>(view).empty(), each.shown);
        EXPECT_EQ(hits, each.hits);
        EXPECT_EQ(findViews<ParticleExplosion>(view).at(0)->particleCount() > 0, each.shown);
        view->destroy();
    }
}

TEST_F(ResultsViewsTest, starsDriftTowardsUpcomingChest)
{
    HeldTime time;
    ChestAwardView* view = chest();
    view->show(protocol::GOLD, 5);
    for (int i = 0; i < 10; ++i) {
        time.pass(FRAME * 1000);
        wait(FRAME);
    }
    const auto* stars = findViews<ParticleExplosion>(view).at(1);
    ASSERT_GT(stars->particleCount(), 0U);
    const View* star = stars->children().back();
    const double before = std::hypot(star->x(), star->y());
    wait(3 * FRAME);
    EXPECT_LT(std::hypot(star->x(), star->y()), before);
}

TEST_F(ResultsViewsTest, hiddenChestPlaysNoSound)
{
    ChestAwardView* view = chest();
    view->show(protocol::GOLD, 3);
    view->hide(0);
    wait(2);
    EXPECT_FALSE(log.has("round_results_chests_v3"));
}

}
