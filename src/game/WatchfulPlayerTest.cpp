/*
 * Checks that a leaderboard countdown stuck at zero is tolerated while the player has no finished
 * games and reported from the first one on.
 */
#include "testing/WatchfulPlayer.h"

#include <gtest/gtest-spi.h>

namespace {

class WatchfulPlayerTest : public WatchfulPlayer {
protected:
    WatchfulPlayerTest() : WatchfulPlayer(1) { }
};

TEST_F(WatchfulPlayerTest, onlyBeforeTheFirstRoundMayTheLeaderboardStayAtZero)
{
    goToLobby(Edition::google);
    DialogsManager::addDialog(make<LeaderboardDialog>());
    gameManager()->tournamentData()->setEndsAt(0);
    gameManager()->tournamentData()->setPendingData({}, {});
    ASSERT_TRUE(passUntil([this] { return showsText(stage, "00:00:00"); }, 5));
    Player::current()->setGamesCount(0);
    expectNothingExpired();
    // Nothing but the games count changes, so it alone must turn the accepted screen into a
    // failure.
    Player::current()->setGamesCount(1);
    EXPECT_NONFATAL_FAILURE(expectNothingExpired(), "the countdown");
}

}
