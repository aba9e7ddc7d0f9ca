#include "game/models/Player.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/ui/bars/CashBar.h"
#include "game/ui/bars/CoinsBar.h"
#include "game/ui/bars/EnergyBar.h"
#include "game/ui/effects/EffectsManager.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"

namespace {

class ResourceBarTest : public GameViewTest {
protected:
    ResourceBarTest() { signIn(500); }

    static void signIn(std::uint32_t cash)
    {
        Player::setCurrent(make<Player>(protocol::PlayerMessage()).get());
        setCash(cash);
    }

    template <class Bar>
    Bar* show(Ref<Bar> bar)
    {
        bar->setPosition(100, 100);
        return stage->addChild(bar);
    }

    static void setCash(std::uint32_t cash) { Player::current()->setCashCount(cash, "test"); }

    static bool pulses(View* bar) { return EffectsManager::isJumping(findView<XTextField>(bar)); }

    static bool isRed(View* bar)
    {
        return findView<XTextField>(bar)->textStyle() == XTextFieldStyle::ResourceBarRedTextFieldStyle;
    }

    /// Returns the seconds until the bar shows the value.
    double secondsUntil(const ResourceBar* bar, std::uint32_t value)
    {
        double seconds = 0;
        for (; bar->value() != value && seconds < 5; seconds += FRAME)
            wait(FRAME);
        return seconds;
    }
};

TEST_F(ResourceBarTest, largerGainCountsLonger)
{
    CashBar* cash = show(make<CashBar>());
    EXPECT_EQ(cash->value(), 500u) << "a new bar shows its value immediately";
    for (const auto& [rise, seconds] : {std::pair(100, 1.8), {99, 1.0}, {10, 1.0}, {9, 0.5}, {-300, 0.5}}) {
        const std::uint32_t target = std::uint32_t(int(cash->value()) + rise);
        setCash(target);
        EXPECT_NEAR(secondsUntil(cash, target), seconds, 0.04) << rise;
        EXPECT_EQ(pulses(cash), rise > 0) << rise;
    }

    EnergyBar* energy = show(make<EnergyBar>());
    for (const auto& [rise, seconds] : {std::pair(7, 1.8), {6, 1.0}, {3, 1.0}, {2, 0.5}}) {
        gameManager()->powerupModel()->addPowerup(Powerup::DAUB, rise, "test");
        EXPECT_NEAR(secondsUntil(energy, energy->value() + std::uint32_t(rise)), seconds, 0.04) << rise;
    }
}

TEST_F(ResourceBarTest, newChangeContinuesFromDisplayedValue)
{
    CashBar* cash = show(make<CashBar>());
    setCash(1500);
    wait(0.9);
    const std::uint32_t halfway = cash->value();
    EXPECT_NEAR(halfway, 1000, 30);
    setCash(1400);
    wait(FRAME);
    EXPECT_FALSE(pulses(cash));
    EXPECT_NEAR(cash->value(), halfway + (1400 - halfway) / 30, 20);
    wait(0.6);
    EXPECT_EQ(cash->value(), 1400u);
}

TEST_F(ResourceBarTest, reservedAmountIsHiddenUntilReleased)
{
    CashBar* cash = show(make<CashBar>());
    Player::current()->setReservedCashCount(200);
    setCash(700);
    cash->animateToValue(9000);
    wait(2);
    EXPECT_EQ(cash->value(), 500u);
    Player::current()->cleanReservedCashCount();
    wait(2);
    EXPECT_EQ(cash->value(), 700u);
    Player::current()->setReservedCashCount(701);
    wait(2);
    EXPECT_EQ(cash->value(), 0u) << "the reserved amount exceeds the balance";
}

TEST_F(ResourceBarTest, lowBalanceIsRed)
{
    CashBar* cash = show(make<CashBar>());
    EXPECT_FALSE(isRed(cash));
    for (const std::uint32_t count : {50u, 49u, 0u, 50u}) {
        setCash(count);
        wait(2);
        EXPECT_EQ(isRed(cash), count < 50) << count;
    }
    EnergyBar* energy = show(make<EnergyBar>());
    EXPECT_TRUE(isRed(energy)) << "from the start";
    gameManager()->powerupModel()->addPowerup(Powerup::DAUB, 5, "test");
    wait(2);
    EXPECT_FALSE(isRed(energy));
}

TEST_F(ResourceBarTest, wholeBarIsTappableUnlessPlusIsHidden)
{
    int taps = 0;
    const auto count = always([&taps] { ++taps; });
    CashBar* withPlus = show(make<CashBar>(false, count));
    const Rect icon = withPlus->getImageRect(nullptr);
    const Point onIcon{icon.x + icon.width / 2, icon.y + icon.height / 2}, onPlate{180, 126},
        onPlus{100, 100};
    for (const Point at : {onIcon, onPlate, onPlus})
        tap(at);
    EXPECT_EQ(taps, 3);
    withPlus->destroy();
    show(make<CashBar>(true, count));
    for (const Point at : {onIcon, onPlate, onPlus})
        tap(at);
    EXPECT_EQ(taps, 3);
}

TEST_F(ResourceBarTest, profileCashCountsUpInBounces)
{
    struct Case {
        std::uint32_t rise;
        std::vector<std::uint32_t> shown; // relative to the old value
    };
    const std::vector<Case> cases{{1, {1}}, {5, {2, 5}}, {100, {10, 20, 30, 40, 50, 60, 70, 80, 90, 100}},
        {1000, {100, 200, 300, 400, 500, 600, 700, 800, 900, 1000}}};
    CoinsBar* coins = show(make<CoinsBar>());
    for (const auto& [rise, expected] : cases) {
        const std::uint32_t before = coins->value();
        setCash(before + rise);
        std::vector<std::uint32_t> shown;
        for (int frame = 0; frame < 150; ++frame) {
            wait(FRAME);
            const std::uint32_t more = coins->value() - before;
            if (more > 0 && (shown.empty() || shown.back() != more))
                shown.push_back(more);
        }
        EXPECT_EQ(shown, expected) << rise;
        EXPECT_NEAR(findView<XTextField>(coins)->scale(), 1, 1e-9);
    }
    setCash(3);
    wait(FRAME);
    EXPECT_EQ(coins->value(), 3u) << "a fall shows at once";
}

TEST_F(ResourceBarTest, onlyCashBarShowsPlayerWhoSignsInLater)
{
    Player::setCurrent(nullptr);
    CashBar* cash = show(make<CashBar>());
    CoinsBar* coins = show(make<CoinsBar>());
    wait(1);
    EXPECT_EQ(cash->value(), 0u);
    signIn(90);
    wait(2);
    EXPECT_EQ(cash->value(), 90u);
    EXPECT_EQ(coins->value(), 0u) << "it shows the player of its creation, and there was none";
}

}
