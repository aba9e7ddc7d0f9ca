#include "testing/MainRoad.h"

#include "game/models/tournament/TournamentData.h"

namespace {

class MainRoadTest : public MainRoad { };

TEST_F(MainRoadTest, leadsFromTheFirstFrameThroughARoundToTheNextOne)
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
