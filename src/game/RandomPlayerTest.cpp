/*
 * Plays up to 900 random steps while connections, purchases, storage and time go wrong, and checks
 * that the game and its host still agree. The constructor draws the surroundings, the private
 * methods are the failures, and the test body mixes ordinary play with failures and periodic
 * checks. Because the seed decides every draw, adding, removing or reordering one changes what a
 * given seed plays.
 */
#include "runtime/device/Application.h"
#include "testing/OutagePlayer.h"
#include "testing/TableVariation.h"

namespace {

/// The seed (--gtest_random_seed) decides the edition, the device, the host's tables, the player's holdings and every
/// input.
class RandomPlayerTest : public OutagePlayer {
protected:
    RandomPlayerTest() : OutagePlayer(std::uint32_t(seed()))
    {
        deviceName = anyOf(std::array{"phone", "tablet", "notch", "small"});
        server->options.ballInterval = 1000;
        server->options.refusesUsedProof = upTo(2);
        // Half of the draws keep the host's own tables; the others pick one of the variants 1 to
        // 5.
        const Tables tables = upTo(2) ? Tables::own : Tables(1 + upTo(5));
        TableVariation(tables, [this](std::size_t end) { return upTo(end); }).apply(server->data);
        // Repeated entries raise the odds of a value. Zero means a player fresh from the host's
        // new-player data instead of an equipped one.
        const std::uint32_t xp = anyOf(std::array{0U, 240U, 1000U, 3000U, 9000U, 9000U, 40'000U});
        if (xp)
            equipNewPlayers(xp, anyOf(std::array{20U, 600U, 20'000U, 20'000U}));
        else
            setNewPlayer(server->data.world.new_player());
        std::printf("Seed %d: edition %d, %s, %u xp, tables %d\n", seed(), int(edition), deviceName.c_str(),
            xp, int(tables));
    }

    // Seeds run side by side, so each needs a log of its own.
    void TearDown() override
    {
        if (HasFailure())
            writeLog(programFolder() + "seed-" + std::to_string(seed()) + ".log");
    }

    static int seed() { return testing::UnitTest::GetInstance()->random_seed(); }

    void triggerRandomFailure()
    {
        using Test = RandomPlayerTest;
        // Listed twice, a failure is twice as likely. The log names a failure by its index here,
        // so reordering the list changes the meaning of those numbers.
        static constexpr void (Test::* FAILURES[])(){&Test::loseConnection, &Test::loseConnection,
            &Test::endTournament, &Test::failHost, &Test::failRequests, &Test::refusePurchase,
            &Test::goToBackground, &Test::kill, &Test::resizeWindow, &Test::changeLogin, &Test::fillDisk,
            &Test::sleep, &Test::sleep, &Test::freeze};
        const int index = upTo(std::size(FAILURES));
        sosTrace("Random failure " + std::to_string(index), SOSLog::INFO);
        (this->*FAILURES[index])();
    }

    void expectRestartKeepsBalance()
    {
        pass(8);
        // The host must agree before the restart, or else a difference found afterwards could not
        // be blamed on it.
        expectHostAgrees();
        // A failed expectation does not end the method by itself, so it is checked here; without a
        // signed-in player there is no balance to compare.
        if (HasFailure() || !isSignedIn())
            return;
        if (Player::current()->hasCards() && !gameManager()->tutorialManager()->allTutorialLevelsPassed())
            return; // the restart ends a tutorial round and refunds its cards
        const std::uint64_t id = Player::current()->playerId();
        const Balance before = clientBalance();
        restartInTrouble();
        ASSERT_TRUE(Player::current());
        if (Player::current()->playerId() == id) // or else the player has logged out
            EXPECT_EQ(difference(before, clientBalance()), "") << "changed by the restart";
    }

    // As a member initializer this is drawn after the base class has the seed and before the
    // constructor's body makes its own draws.
    const Edition edition = anyOf(std::array{Edition::google, Edition::google, Edition::amazon, Edition::ios,
        Edition::canvas, Edition::canvas, Edition::standalone});

private:
    void loseConnection() { server->dropConnections(); }
    void endTournament() { server->endTournament(); }
    void refusePurchase() { server->refuseNextPurchase(); }
    void kill() { startGame(edition); }

    void resizeWindow() { stage->setWindowSize(760 + upTo(1200), 600 + upTo(500)); }

    void failHost()
    {
        using enum host::Failure;
        // Dropping the connections first makes the game meet the failure while it connects again.
        server->dropConnections();
        const host::Failure failure =
            anyOf(std::array{SILENT, CLOSING, LATE, GARBAGE, NO_SETTINGS, SLOW_ASSETS, CUT_ASSETS, REFUSING});
        playDuring(failure);
        if (failure == SILENT || failure == GARBAGE)
            server->dropConnections(); // the game may still wait for an answer that was lost
    }

    void failRequests()
    {
        using enum host::Failure;
        playDuring(anyOf(std::array{LATE, NO_CARDS}));
        wait(7); // for the late answers
    }

    void goToBackground()
    {
        shared<Application>()->setActive(false);
        pass(upTo(60));
        if (upTo(2))
            suspend();
        shared<Application>()->setActive(true);
        expectNothingExpired();
    }

    void sleep()
    {
        suspend();
        expectNothingExpired();
    }

    /// Suspends the machine, with the host, for up to a week. This stops the timers but not the time.
    void suspend()
    {
        const int seconds = anyOf(std::array{5, 60, 1200, 3600, 3 * 3600, 86'400, 7 * 86'400});
        // The clock is shifted in milliseconds: a week of 604,800 seconds becomes 604,800,000.
        server->shiftClock(seconds * std::int64_t(1000));
    }

    /// Stops the program while the host goes on.
    void freeze()
    {
        // Only the time and the host's timers advance here. The game's own timers do not run, so
        // it later finds the whole gap at once, up to 400 seconds.
        for (int steps = int(anyOf(std::array{5, 15, 60, 400}) / STEP); steps > 0; --steps) {
            time.pass(STEP * 1000);
            server->timers.run();
        }
        expectNothingExpired();
    }
};

// Run by ./check --long.
TEST_F(RandomPlayerTest, DISABLED_raisesNoErrorLosesNothingAndNeverGetsStuck)
{
    startGame(edition);
    // Stopping at the first failure keeps the end of the written log close to its cause.
    for (int step = 1; step <= 900 && !HasFailure(); ++step) {
        // upTo(12) gives 0 to 11, so one step in twelve opens a screen and the others act.
        if (upTo(12))
            act();
        else
            openScreen();
        // A step that triggers a failure skips the random agreement check; of the other steps,
        // about one in fifteen makes it.
        if (!upTo(60)) {
            triggerRandomFailure();
        } else if (!upTo(15)) {
            expectHostAgrees();
            expectReportsAgree();
        }
        if (step % 100 == 0) {
            returnToLobby();
            expectRewardsAppear();
        }
        if (step % 200 == 0)
            expectRound();
        // Over a full run this restarts the game five times, at steps 180, 360, 540, 720 and 900,
        // each time from the lobby.
        if (step % 180 == 0 && !HasFailure()) {
            returnToLobby();
            expectRestartKeepsBalance();
        }
    }
}

}
