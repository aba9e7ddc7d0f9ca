#include "game/ui/bars/XpBar.h"

#include "game/features/results/OverrunAnimatedProgressBar.h"
#include "game/models/Player.h"
#include "game/models/game/GameData.h"
#include "runtime/display/Quad.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"

namespace {

class XpBarTest : public GameViewTest {
protected:
    XpBarTest()
    {
        protocol::StaticDataMessage data;
        for (const std::uint32_t threshold : {0u, 100u, 300u}) {
            auto* level = data.add_levels();
            level->set_xp_level(std::uint32_t(data.levels_size()));
            level->set_xp_count(threshold);
        }
        gameManager()->gameData()->deserializeStaticData(data);
    }

    /// Returns the visible fraction of the fill.
    static double filled(View* bar)
    {
        const Image* fill = findViews<Image>(bar).at(0);
        return fill->mask()->width() / fill->texture().width();
    }
};

TEST_F(XpBarTest, showsLevelAndProgress)
{
    auto bar = make<XpBar>();
    const auto level = [&] { return findViews<XTextField>(bar).at(0)->text(); };
    bar->setNumValue(100);
    EXPECT_EQ(level(), "2");
    const double least = filled(bar);
    EXPECT_GT(least, 0.1) << "a new level starts with a small visible part";
    bar->setNumValue(200);
    EXPECT_NEAR(filled(bar), (1 + least) / 2, 1e-9);
    bar->setNumValue(299);
    EXPECT_EQ(level(), "2");
    EXPECT_GT(filled(bar), 0.99);
    bar->setNumValue(300);
    EXPECT_EQ(level(), "3");
    EXPECT_EQ(filled(bar), 1) << "there is no next level";
}

TEST_F(XpBarTest, refreshesWhenAddedToStage)
{
    auto bar = make<XpBar>();
    protocol::PlayerMessage record;
    record.set_xp_count(120);
    Player::setCurrent(make<Player>(record).get());
    stage->addChild(bar);
    EXPECT_EQ(bar->numValue(), 120u);
    Player::current()->setXpCount(150);
    bar->removeFromParent();
    stage->addChild(bar);
    EXPECT_EQ(bar->numValue(), 150u);
}

TEST_F(XpBarTest, tapToleratesSmallDrift)
{
    int taps = 0;
    auto bar = make<XpBar>(true, always([&taps] { ++taps; }));
    bar->setPosition(100, 100);
    stage->addChild(bar);
    const double below = 100 + bar->height();
    for (const auto& [end, counts] : {std::pair(Point{205, 120}, true), {Point{206, 120}, false},
             {Point{195, below + 5}, true}, {Point{200, below + 6}, false}, {Point{200, 94}, false}}) {
        taps = 0;
        touch(TouchPhase::began, {200, 120});
        touch(TouchPhase::moved, end);
        touch(TouchPhase::ended, end);
        EXPECT_EQ(taps, counts) << end.x << ", " << end.y;
    }
}

using OverrunAnimatedProgressBarTest = GameViewTest;

TEST_F(OverrunAnimatedProgressBarTest, levelUpFillsClearsAndRefills)
{
    auto bar = make<OverrunAnimatedProgressBar>(AnimatedProgressLook{Texture::filled(179, 90, WHITE),
        Texture::filled(110, 90, WHITE), Texture::filled(30, 60, WHITE), 89, 1, 79, 1, 17.5, 504, 1});
    stage->addChild(bar);
    bar->setValues(0.8, 5);
    const std::size_t childrenBefore = bar->children().size();
    bar->overrunAnimateValues(0.3, 1, 0, true);
    wait(1.1);
    EXPECT_EQ(bar->value(), 1);
    wait(0.4);
    const Image* fill = findViews<Image>(bar).at(1); // above the flare
    EXPECT_GT(fill->mask()->x(), 40) << "half of the sweep";
    wait(0.2);
    EXPECT_EQ(fill->mask()->x(), 0);
    EXPECT_LT(bar->value(), 0.25);
    wait(1.2);
    EXPECT_NEAR(bar->value(), 0.3, 1e-9);
    EXPECT_EQ(bar->children().size(), childrenBefore) << "flash and flare are removed";
}

}
