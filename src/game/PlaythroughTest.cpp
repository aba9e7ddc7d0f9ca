/*
 * Plays a full round on the google and the canvas edition: buying cards must lower the cash, the
 * round must count as exactly one game, and cards can be bought again afterwards.
 */
#include "testing/Playthrough.h"

namespace {

class PlaythroughTest : public Playthrough { };

TEST_F(PlaythroughTest, playsFromFirstFrameThroughRoundIntoNextRound)
{
    for (const Edition edition : {Edition::google, Edition::canvas}) {
        SCOPED_TRACE(int(edition));
        goToLobby(edition);
        const std::uint32_t cash = Player::current()->cashCount();
        buyCards(2);
        EXPECT_LT(Player::current()->cashCount(), cash);
        const std::uint32_t games = Player::current()->gamesCount();
        playRound();
        EXPECT_EQ(Player::current()->gamesCount(), games + 1);
        leaveResults();
        buyCards(1);
    }
}

}
