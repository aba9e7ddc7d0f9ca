#include "game/features/tutorial/TutorialManager.h"

#include "game/features/tutorial/BingoedPlayers.h"
#include "game/features/tutorial/TutorialChest.h"
#include "game/features/tutorial/tutorialBalls.h"
#include "game/models/ModelTest.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/game/GameData.h"
#include "game/models/room/Room.h"
#include "game/models/slots/SlotMachineChanceTable.h"
#include "game/models/slots/SpinResult.h"

namespace {

class TutorialManagerTest : public ModelTest {
protected:
    /// Signs in a player with `gamesAtSignIn` rounds played, then adds `since` more.
    void play(std::uint32_t gamesAtSignIn, std::uint32_t since = 0, std::uint64_t playerId = 7)
    {
        protocol::SignInOkMessage message;
        message.mutable_player()->set_player_id(playerId);
        message.mutable_player()->set_games_count(gamesAtSignIn);
        Player::setCurrent(make<Player>(message.player()).get());
        tutorial.handleSignInOkMessage(message);
        Player::current()->setGamesCount(gamesAtSignIn + since);
    }

    /// Returns one letter for each passed step.
    std::string passed() const
    {
        const std::array steps{tutorial.tutorialFirstLevelPassed(), tutorial.tutorialLevelsPassed(),
            tutorial.isPowerupStepPassed(), tutorial.isChestTakeOutStepPassed(),
            tutorial.isRoundResultsUIStepPassed(), tutorial.isTourneyResultsHandleStepPassed(),
            tutorial.isChestFreeOpenStepPassed(), tutorial.allStepsIsDone()};
        std::string letters;
        for (std::size_t i = 0; i < steps.size(); ++i)
            letters += steps[i] ? "FLPCRTOA"[i] : '-';
        return letters;
    }

    TutorialManager& tutorial = *gameManager()->tutorialManager();
};

TEST_F(TutorialManagerTest, derivesPassedStepsFromRoundsPlayed)
{
    for (const auto& [atSignIn, since, steps] :
        {std::tuple(0, 0, "--------"), {0, 2, "--------"}, {0, 3, "--P-----"}, {1, 0, "F-P--T--"},
            {3, 2, "F-P--T--"}, {5, 0, "FLPC-TO-"}, {5, 1, "FLPCRTOA"}, {900, 0, "FLPCRTOA"}}) {
        play(std::uint32_t(atSignIn), std::uint32_t(since));
        EXPECT_EQ(passed(), steps) << atSignIn << "+" << since;
    }
}

TEST_F(TutorialManagerTest, progressStaysWithItsAccount)
{
    play(0);
    tutorial.skipTutorFirstLevel();
    tutorial.completePowerupStep();
    play(0);
    EXPECT_EQ(passed(), "F-PC-T--") << "after a reconnect";
    play(0, 0, 8);
    EXPECT_EQ(passed(), "--------");
}

TEST_F(TutorialManagerTest, canBeSkippedAndResetByDevelopers)
{
    play(0);
    tutorial.skipTutorFirstLevel();
    EXPECT_EQ(passed(), "F--C-T--");
    tutorial.skipTutor();
    EXPECT_EQ(passed(), "FLPCRTOA");
    EXPECT_EQ(Player::current()->gamesCount(), 6U);
    Player::current()->setGamesCount(0);
    tutorial.resetTutor();
    EXPECT_EQ(passed(), "--P---O-") << "some steps are not reset";
}

TEST_F(TutorialManagerTest, topsUpXpToScriptedLevels)
{
    gameManager()->gameData()->deserializeStaticData(read<protocol::StaticDataMessage>(R"(
        levels { xp_level: 1 xp_count: 0 } levels { xp_level: 2 xp_count: 100 }
        levels { xp_level: 3 xp_count: 300 } levels { xp_level: 4 xp_count: 700 }
        levels { xp_level: 5 xp_count: 1700 })"));
    const struct {
        std::uint32_t games, before, earned;
        double chance;
        std::uint32_t after;
    } cases[]{{1, 50, 10, 0, 60}, {2, 50, 10, 0, 180}, {2, 50, 10, 0.5, 215}, {2, 90, 20, 0, 110},
        {3, 180, 10, 0, 320}, {3, 290, 20, 0, 310}, {4, 320, 10, 0, 580}, {4, 660, 10, 0, 670},
        {4, 690, 20, 0, 710}, {5, 580, 10, 0.5, 800}, {5, 690, 20, 0.5, 710}};
    for (const auto& each : cases) {
        play(0, each.games);
        draw({each.chance});
        Player::current()->setXpCount(each.before);
        Player::current()->setXpEarned(each.earned);
        tutorial.modifyPlayerXp();
        EXPECT_EQ(each.before + Player::current()->xpEarned(), each.after)
            << each.games << ": " << each.before << "+" << each.earned;
    }
}

TEST_F(TutorialManagerTest, givesEachWonRoundItsOwnChest)
{
    play(0);
    EXPECT_EQ(tutorial.getChestParameters().seed, 1);
    std::string row;
    for (std::uint32_t round = 1; round <= 4; ++round) {
        play(0, round);
        EXPECT_TRUE(tutorial.createNewChest());
    }
    play(0, 5);
    EXPECT_FALSE(tutorial.createNewChest()) << "all slots are taken";
    for (const Ref<ChestData>& chest : gameManager()->chestsData()->chests())
        row += ChestsData::chestTypeToString(chest->type()) + std::to_string(chest->seed()) + " ";
    EXPECT_EQ(row, "BRONZE3 BRONZE1 SILVER2 SILVER4 ") << "from the middle outwards";
    EXPECT_EQ(gameManager()->chestsData()->newChests().size(), 4U);
    const ChestData& first = *gameManager()->chestsData()->chests()[1];
    EXPECT_TRUE(first.isReadyToOpen());
    EXPECT_EQ(first.prizes().size(), 2U) << "cash and a power-up; there is no collection here";
}

TEST_F(TutorialManagerTest, onlyOneChestOpensForFree)
{
    play(1);
    const auto chest = [](std::int32_t seed, std::int32_t openTimestamp) {
        auto chest = make<ChestData>();
        chest->fillChest(protocol::SILVER, false, seed, openTimestamp);
        return chest;
    };
    EXPECT_FALSE(tutorial.chooseFreeOpenChest(*chest(1, 1))) << "the chest is already ready";
    EXPECT_FALSE(tutorial.chooseFreeOpenChest(*make<ChestData>()));
    EXPECT_TRUE(tutorial.chooseFreeOpenChest(*chest(2, 0)));
    EXPECT_FALSE(tutorial.chooseFreeOpenChest(*chest(3, 0)));
    EXPECT_TRUE(tutorial.chooseFreeOpenChest(*chest(2, 0)));
    tutorial.completeChestFreeOpenStep();
    EXPECT_EQ(tutorial.chestFreeOpenId(), -1);
    play(1);
    EXPECT_FALSE(tutorial.chooseFreeOpenChest(*chest(2, 0))) << "the step is persisted";
}

TEST_F(TutorialManagerTest, scriptsFirstSlotMachineSpins)
{
    const auto spin = [](std::int32_t stake, std::int32_t count, const std::string& drawn,
                          const std::string& type = "normal") {
        SlotMachineChanceTable table;
        for (const char* reward :
            {"no_win", "cash1", "dust", "three_daubs", "free_spins", "gold_chest", "vaults"})
            table.weightedList.addWeightedItem(make<SlotMachineReward>(reward), 1);
        SpinResult result;
        result.reward = make<SlotMachineReward>(drawn);
        result.spinType = type;
        TutorialManager::handleSpinResult(stake, count, result, table);
        return result.reward->rewardType;
    };
    const std::array low{"cash1", "dust", "no_win", "cash1", "free_spins", "gold_chest", "no_win", "cash1"};
    const std::array high{
        "vaults", "cash1", "no_win", "vaults", "free_spins", "gold_chest", "no_win", "vaults"};
    const std::array unlucky{
        "cash1", "cash1", "no_win", "three_daubs", "free_spins", "gold_chest", "no_win", "dust"};
    for (int i = 0; i < 8; ++i) {
        EXPECT_EQ(spin(50, i, "vaults"), low[std::size_t(i)]) << i;
        EXPECT_EQ(spin(51, i, "vaults"), high[std::size_t(i)]) << i;
        EXPECT_EQ(spin(51, i, "no_win"), unlucky[std::size_t(i)]) << i;
    }
    EXPECT_EQ(spin(5, 8, "vaults"), "vaults");
    EXPECT_EQ(spin(5, 0, "vaults", "free"), "vaults");

    SpinResult result;
    result.reward = make<SlotMachineReward>("vaults");
    result.spinType = "normal";
    TutorialManager::handleSpinResult(5, 0, result, SlotMachineChanceTable());
    EXPECT_FALSE(result.reward.get()) << "the table has no such reward";
}

/// Uses card models without views: 1 to 5 in the first row and so on, with the free cell in the centre.
class TutorialBallsTest : public ModelTest {
protected:
    TutorialBallsTest()
    {
        signIn();
        protocol::BuyCardsOkMessage bought;
        for (std::uint32_t card = 0; card < 2; ++card) {
            auto* numbers = bought.add_cards()->mutable_numbers();
            for (int place = 0; place < 25; ++place)
                if (place != CardGrid::FREE)
                    numbers->Add(std::uint32_t(place) + 1 + 25 * card);
        }
        Player::current()->parseCardMessages(bought.cards());
        Room::setCurrent(make<Room>(protocol::RoomMessage()).get());
        draw({0});
    }

    /// Returns the called number, or 0 if there is none.
    std::uint32_t call(const BallRequest& request) { return callTutorialBall(request) ? called().back() : 0; }

    static std::vector<std::uint32_t>& called() { return Room::current()->numbers(); }
};

TEST_F(TutorialBallsTest, completePatternsInOrder)
{
    const BallRequest request{.patterns = CardPattern::generateTutorialList()};
    std::vector<std::uint32_t> balls;
    for (int i = 0; i < 9; ++i)
        balls.push_back(call(request));
    EXPECT_EQ(balls, (std::vector<std::uint32_t>{1, 7, 19, 25, 5, 9, 17, 21, 26}));
}

TEST_F(TutorialBallsTest, hitOrMissCardsAsRequestedWhileNumbersRemain)
{
    EXPECT_EQ(call({.onCards = false}), 13U) << "the free cell's number";
    EXPECT_EQ(call({}), 1U);
    for (std::uint32_t number = 1; number <= 50; ++number)
        called().push_back(number);
    EXPECT_EQ(call({.allowFallback = false}), 0U);
    EXPECT_EQ(call({}), 51U);
    for (std::uint32_t number = 52; number <= 75; ++number)
        called().push_back(number);
    EXPECT_EQ(call({}), 0U);
    EXPECT_EQ(call({.onCards = false}), 0U);
    std::erase(called(), 30U);
    EXPECT_EQ(call({.onCards = false, .allowFallback = false}), 0U);
    EXPECT_EQ(call({.onCards = false}), 30U);
    Player::current()->clearCards();
    EXPECT_FALSE(TutorialManager::addBallToGame());
}

using BingoedPlayersTest = ModelTest;

TEST_F(BingoedPlayersTest, reusesEachWinnerOnce)
{
    signIn("player_id: 7");
    const auto winners = make<BingoedPlayers>();
    const auto fill = [&](const std::string& player) {
        winners->fill(read<protocol::PlayerBingoedMessage>(
            "room { bingos_left: 30 players_count: 50 cards_count: 200 } player { " + player + " }"));
    };
    for (const char* player : {"player_id: 7", "first_name: 'Nobody'", "player_id: 1 first_name: 'Ann'",
             "player_id: 2 facebook_id_string: '2' first_name: 'Bob'", "player_id: 1 first_name: 'Ann'",
             "player_id: 3 first_name: 'Cid'", "player_id: 4 facebook_id_string: '0' first_name: 'Dot'"})
        fill(player);
    EXPECT_EQ(winners->infoPanelAverageBingosLeft, 30U);
    EXPECT_EQ(winners->infoPanelAveragePlayersCount, 70U);
    EXPECT_EQ(winners->infoPanelAverageCardsCount, 200U);

    const auto take = [&](double ratio) { return winners->take(ratio).player().first_name(); };
    draw({0.5});
    EXPECT_EQ(take(0.4), "Ann");
    EXPECT_EQ(take(0.6), "Bob");
    EXPECT_EQ(take(0.6), "Cid") << "nobody else is on the social network";
    fill("player_id: 1 first_name: 'Ann'");
    EXPECT_EQ(take(0.6), "Dot");
    EXPECT_EQ(take(0.6), "Ann") << "she has won again meanwhile";
    EXPECT_EQ(take(0.6), "Guest 1562");
}

}
