#include "testing/MainRoad.h"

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

// By hand: an hour of the player's life takes some minutes.
TEST_F(MainRoadTest, DISABLED_canBeGoneForAnHour)
{
    server->options.bots = 20;
    goToLobby(Edition::google);
    const std::int64_t start = uptime();
    int settled = 0, rounds = 0;
    for (std::int64_t minutes = 0; minutes < 60 && !HasFailure(); minutes = (uptime() - start) / 60'000) {
        buyCards(1 + std::uint32_t(rounds) % 4);
        playRound();
        leaveResults();
        std::printf("%2d rounds, %2d minutes: %d objects, %d MB\n", ++rounds, int(minutes), Object::living,
            int(Device::memoryInUse() / 1'000'000));
        if (rounds == 5)
            settled = Object::living;
    }
    EXPECT_LT(Object::living, settled * 1.05) << Object::census();
}

}
