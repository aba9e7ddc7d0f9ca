// Tests flares, shockwave lines, the alpha mask and the particles of a daub.
#include "game/ui/effects/AlphaMask.h"
#include "game/ui/effects/FFParticlesView.h"
#include "game/ui/effects/FlaresShineHelper.h"
#include "game/ui/effects/SquareTweenLines.h"
#include "runtime/core/time.h"
#include "testing/GameViewTest.h"

#include <set>

namespace {

class SmallEffectsTest : public GameViewTest {
protected:
    void pass(double seconds)
    {
        for (double left = seconds; left > 1e-9; left -= 0.01) {
            time.pass(10);
            timers.run();
            animationClock.advance(0.01);
        }
    }

    HeldTime time;
    Texture star = Texture::filled(10, 10, WHITE);
};

TEST_F(SmallEffectsTest, flaresVisitEveryPointBeforeRepeating)
{
    const auto flares = make<FlaresShineHelper>(stage, star, 100, 0);
    flares->setCoordinatesList({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}}, 10, 0, 10);
    const auto nextPositions = [&] {
        std::vector<double> positions;
        for (int i = 0; i < 6; ++i) {
            pass(0.7);
            positions.push_back(stage->children().back()->x());
        }
        return positions;
    };
    const std::vector<double> inOrder{110, 120, 130, 140, 150, 160};
    flares->play(700, 0.77);
    for (int round = 0; round < 3; ++round) {
        std::vector<double> positions = nextPositions();
        std::ranges::sort(positions);
        EXPECT_EQ(positions, inOrder);
    }
    flares->play(700, 0.77, false);
    for (int round = 0; round < 2; ++round)
        EXPECT_EQ(nextPositions(), inOrder);
}

TEST_F(SmallEffectsTest, flaresArePooled)
{
    const auto flares = make<FlaresShineHelper>(stage, star, 0, 0, 2);
    flares->setCoordinatesList({{5, 5}}, 0, 0);
    flares->play(700, 0.77);
    pass(0.69);
    EXPECT_TRUE(stage->children().empty()) << "the first flare appears after one interval";
    std::set<Ref<View>> seen;
    double largest = 0;
    for (int i = 0; i < 500; ++i) {
        pass(0.01);
        for (const auto& flare : stage->children()) {
            seen.insert(flare);
            largest = std::max(largest, flare->scale());
        }
    }
    EXPECT_EQ(seen.size(), 2u) << "only two flares overlap at a time";
    EXPECT_NEAR(largest, 2, 0.06);

    flares->stop(true);
    for (const auto& flare : stage->children())
        EXPECT_FALSE(flare->visible());
    pass(1);
    EXPECT_TRUE(stage->children().empty());
    gameManager()->setDeactivated(true);
    flares->play(100, 1);
    pass(1);
    EXPECT_TRUE(stage->children().empty()) << "none pile up in the background";
}

TEST_F(SmallEffectsTest, shockwaveLinesMoveOutwardsAndThinOut)
{
    const auto lines = make<SquareTweenLines>(100, 60, 12, 40);
    const auto top = lines->children().front();
    EXPECT_EQ(top->boundsIn(lines), (Rect{-50, -42, 100, 12}));
    lines->setValue(20);
    EXPECT_EQ(top->boundsIn(lines), (Rect{-50, -59, 100, 6}));
    lines->setValue(40);
    EXPECT_EQ(top->boundsIn(lines).height, 1);

    const auto cell = stage->addChild(make<View>());
    SquareTweenLines::show(stage, 100, 100, 50, 50, 12, 25);
    EXPECT_EQ(stage->childIndex(cell), 1) << "below the other children";
    pass(0.3);
    EXPECT_EQ(stage->children().size(), 1u);
}

TEST_F(SmallEffectsTest, alphaMaskHasOneHoleAndBlocksTouches)
{
    auto mask = stage->addChild(make<AlphaMask>(300, 200, 120, 80));
    const auto coverage = [&] {
        double area = 0;
        for (const auto& part : mask->children()) {
            const Rect bounds = part->boundsIn(stage);
            area += bounds.width * bounds.height;
        }
        return area / (stage->stageWidth() * stage->stageHeight());
    };
    EXPECT_NEAR(coverage(), 1, 1e-9);
    EXPECT_TRUE(mask->contains(stage->hit({300, 200}))) << "the hole blocks touches too";

    bool arrived = false;
    mask->tween(900, 100, 50, 50, false, 0.2);
    pass(0.1);
    mask->tween(600, 400, 200, 100, false, 0.2, 0, Ease::out, always([&arrived] { arrived = true; }));
    animationClock.tween(mask, 0.3).to(ALPHA, 0.78);
    pass(0.31);
    EXPECT_TRUE(arrived);
    EXPECT_EQ(mask->maskX(), 600);
    EXPECT_EQ(mask->alpha(), 0.78) << "the owner can fade it at the same time";
    EXPECT_NEAR(coverage(), 1, 1e-9);
    mask->tween(-500, 400, 200, 100, true);
    pass(0.01);
    EXPECT_EQ(mask->maskX(), -500);
    for (const auto& part : mask->children())
        EXPECT_GE(part->boundsIn(mask).width, 0);
}

TEST_F(SmallEffectsTest, daubParticlesReuseLastSettingsAndCompleteOnce)
{
    const auto settings = [](int speed) {
        return R"(<particleEmitterConfig><maxParticles value="5"/><particleLifeSpan value="0.2"/>
            <duration value="0.1"/><blendFuncSource value="1"/><blendFuncDestination value="771"/><speed value=")"
            + std::to_string(speed) + R"("/></particleEmitterConfig>)";
    };
    int completed = 0;
    const auto sparks = make<FFParticlesView>(std::vector{star, star, star},
        std::vector{settings(1), settings(2)}, always([&completed] { ++completed; }));
    EXPECT_EQ(sparks->particlesCount(), 3u);
    EXPECT_EQ(sparks->getParticleSystemByIndex(0)->options().speed, 1);
    EXPECT_EQ(sparks->getParticleSystemByIndex(2)->options().speed, 2);
    EXPECT_EQ(sparks->getParticleSystemByIndex(3), nullptr);
    for (int plays = 1; plays < 3; ++plays) {
        sparks->play();
        pass(0.2);
        EXPECT_EQ(completed, plays - 1);
        pass(0.3);
        EXPECT_EQ(completed, plays) << "once for all of them";
    }
    const auto empty = make<FFParticlesView>(std::vector{star}, std::vector<std::string>());
    empty->play();
    EXPECT_EQ(empty->particlesCount(), 0u);
}

}
