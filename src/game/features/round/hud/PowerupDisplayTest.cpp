/*
 * Plays the meter inside a running round with a controlled clock and checks both its own state and
 * what reaches the player and the card. The waits are chosen around the 0.6 s fill and the 0.8 s
 * drain. The last test covers the mask alone.
 */
#include "game/features/round/hud/PowerupDisplay.h"

#include "game/assets/AtlasAsset.h"
#include "game/features/round/hud/PowerupMask.h"
#include "runtime/controls/Button.h"
#include "testing/PlayedRoundTest.h"
#include "testing/findView.h"

namespace {

class PowerupDisplayTest : public PlayedRoundTest {
protected:
    void begin(std::int32_t x2Count)
    {
        PlayedRoundTest::begin();
        owned->addPowerup(Powerup::X2, x2Count, "test");
        meter = round->screen()->addChild(make<PowerupDisplay>());
        // Also subscribes the meter to changes in the stock, which the test of a purchase during
        // the round relies on.
        meter->reset();
        pass(0.1);
    }

    void charge(int daubs)
    {
        for (int i = 0; i < daubs; ++i)
            meter->advance();
    }

    void tap()
    {
        // The tap goes to the middle of the inner button, since that is the part of the meter that
        // listens.
        const View* area = findView<Button>(meter);
        ::tap(area, {area->width() / 2, area->height() / 2});
    }

    PowerupModel* owned = gameManager()->powerupModel();
    PowerupDisplay* meter = nullptr;
};

TEST_F(PowerupDisplayTest, threeDaubsChargeAndATapFires)
{
    begin(2);
    charge(2);
    tap();
    EXPECT_EQ(meter->charge(), 2) << "not full yet";
    // One daub more than is needed, to show that a full meter ignores it.
    charge(2);
    EXPECT_EQ(meter->charge(), 3);
    EXPECT_EQ(meter->activePowerup(), Powerup::X2);
    pass(1);
    EXPECT_EQ(meter->progress(), 1);

    tap();
    EXPECT_EQ(owned->getPowerupCount(Powerup::X2), 1);
    EXPECT_EQ(PlayedRound::player()->powerupsUsedInRound(), 1U);
    EXPECT_EQ(round->card()->getPowerupCellNumbers(Powerup::X2).size(), 1U);
    // Half of the 0.8 s drain, so the next three daubs are lost. The 0.5 s that follow take it
    // past the end.
    pass(0.4);
    charge(3);
    EXPECT_EQ(meter->charge(), 0) << "it is still draining";
    pass(0.5);
    EXPECT_EQ(meter->progress(), 0);
    charge(3);
    tap(); // before the fill animation ends
    EXPECT_EQ(owned->powerupsTotal(), 0);
    EXPECT_EQ(PlayedRound::player()->powerupsUsedInRound(), 2U);
}

TEST_F(PowerupDisplayTest, doesNotChargeWithoutPowerups)
{
    begin(0);
    charge(1);
    // The fill rises to a quarter in 0.15 s and then needs 0.6 s to fall back.
    pass(0.15);
    EXPECT_NEAR(meter->progress(), 0.25, 0.02);
    pass(0.7);
    EXPECT_EQ(meter->progress(), 0);
    charge(3);
    EXPECT_EQ(meter->charge(), 0);

    // The daubs above have started the empty-meter animation, which blocks charging. The purchase
    // resets the meter and lifts that block, so the next three daubs count without a wait.
    owned->addPowerup(Powerup::XP, 1, "purchase");
    charge(3);
    EXPECT_EQ(meter->charge(), 3) << "power-ups bought mid-round count immediately";
    // Takes the power-up away after the meter has chosen it, so the tap empties the meter without
    // firing.
    owned->addPowerup(Powerup::XP, -1, "test");
    tap();
    EXPECT_EQ(meter->charge(), 0);
    EXPECT_EQ(PlayedRound::player()->powerupsUsedInRound(), 0U) << "no power-up to fire";
}

TEST_F(PowerupDisplayTest, powerupsAreFreeDuringTutorial)
{
    begin(1);
    protocol::SignInOkMessage beginner;
    beginner.mutable_player()->set_games_count(3);
    gameManager()->tutorialManager()->handleSignInOkMessage(beginner);
    PlayedRound::player()->setGamesCount(3);
    for (const char* expected : {Powerup::SCORE, Powerup::INSTABINGO, Powerup::DAUB}) {
        charge(3);
        EXPECT_EQ(meter->activePowerup(), expected);
        tap();
        // Outlasts the drain, because daubs made during it would not count towards the next
        // charge.
        pass(1);
    }
    // The one power-up from begin() is still there after three uses.
    EXPECT_EQ(owned->powerupsTotal(), 1);
    EXPECT_EQ(PlayedRound::player()->powerupsUsedInRound(), 3U);
}

// The points lie at the right, bottom and left, which the edge passes at 0.25, 0.5 and 0.75, and
// on both sides of the top.
TEST(PowerupMaskTest, revealsClockwise)
{
    const auto mask = make<PowerupMask>(50);
    const auto shown = [&](double x, double y) { return mask->hit({x, y}) != nullptr; };
    for (const auto& [progress, right, below, left, aboveLeft] :
        {std::tuple(0.0, false, false, false, false), {0.2, false, false, false, false},
            {0.3, true, false, false, false}, {0.6, true, true, false, false}, {0.8, true, true, true, false},
            {1.0, true, true, true, true}}) {
        mask->setProgress(progress);
        EXPECT_EQ(shown(40, 0), right) << progress;
        EXPECT_EQ(shown(0, 40), below) << progress;
        EXPECT_EQ(shown(-40, 0), left) << progress;
        EXPECT_EQ(shown(-5, -40), aboveLeft) << progress;
        // This point is about 7 degrees past the top, or 0.02 of a turn, so every step above zero
        // uncovers it. Its mirror image at about 0.98 appears only with the full circle.
        EXPECT_EQ(shown(5, -40), progress > 0) << progress;
    }
}

}
