#include "game/features/round/GameScreenController.h"

#include "game/core/Settings.h"
#include "game/features/results/ResultsSummary.h"
#include "game/features/results/ResultsUI.h"
#include "game/features/round/RoundOverCommand.h"
#include "game/features/round/hud/ConnectionProblemIndicator.h"
#include "game/models/ModelTest.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/tournament/TournamentData.h"
#include "game/net/ConnectionManager.h"
#include "game/ui/widgets/StarTitle.h"
#include "testing/PlayedRoundTest.h"
#include "testing/findView.h"
#include "testing/freshLog.h"

namespace {

class RoundControllerTest : public PlayedRoundTest {
protected:
    /// Makes analytics events appear in the log after the next frame.
    static void sendAnalytics()
    {
        EXPECT_TRUE(Settings::instance()->parseFromJSON(R"({"ddnaLogging": true})"));
    }

    GameScreenController* controller() { return round->screen()->controller(); }
    Player& player() { return *PlayedRound::player(); }

    /// Puts the player in the lobby with cards for a round that starts after `milliseconds`.
    void buyCardsForRoundIn(std::int64_t milliseconds)
    {
        begin();
        player().setIsActivePlayer(false);
        round->screen()->setState(GameScreen::STATE_PRE_GAME);
        round->room()->setRoundStartTime(TimeService::serverTimeMs() + milliseconds);
        Game::dispatchEvent(ConnectionManager::BUY_CARDS_OK_EVENT, {});
    }
};

TEST_F(RoundControllerTest, countsDownToRoundOncePlayerHasCards)
{
    std::vector<std::int32_t> secondsLeft;
    const auto listener = make<Object>();
    Game::addEventListener(Game::EVENT_ROUND_START_TIMEOUT,
        {listener, [&](std::int32_t seconds) { secondsLeft.push_back(seconds); }});
    buyCardsForRoundIn(3900);
    pass(6);
    EXPECT_EQ(secondsLeft, (std::vector{3, 2, 1, 0}));
    Game::dispatchEvent(ConnectionManager::ROUND_STARTED_EVENT, {});
    round->room()->setRoundStartTime(TimeService::serverTimeMs() + 9000);
    pass(1);
    EXPECT_EQ(secondsLeft.size(), 4U);
}

TEST_F(RoundControllerTest, countdownEndsIfThePlayerGivesTheCardsBack)
{
    buyCardsForRoundIn(3900);
    pass(1);
    player().refundAndClearCards();
    const auto listener = make<Object>();
    bool counts = false;
    Game::addEventListener(Game::EVENT_ROUND_START_TIMEOUT, {listener, [&](std::int32_t) { counts = true; }});
    pass(3);
    EXPECT_FALSE(counts);
}

TEST_F(RoundControllerTest, cardsForUpcomingRoundAreNeverDiscarded)
{
    buyCardsForRoundIn(3000);
    round->room()->setHasActiveEvent(true); // the room type has no event, so this counts as a change
    EXPECT_TRUE(controller()->checkEventStateChange());
    TimeService::addOneSecondCallback({controller(), &GameScreenController::onOneSecondTimer});
    pass(2.1);
    controller()->startLeaveProcedure();
    EXPECT_TRUE(player().hasCards());

    player().clearCards();
    player().setXpEarned(5);
    controller()->onOneSecondTimer();
    EXPECT_EQ(player().xpEarned(), 0U) << "a player without cards leaves";
}

TEST_F(RoundControllerTest, leavingARoundDiscardsItsEarnings)
{
    begin();
    round->daub(0);
    controller()->startLeaveProcedure();
    EXPECT_FALSE(player().hasCards());
    EXPECT_FALSE(player().isActivePlayer());
    EXPECT_EQ(player().xpEarned(), 0U);
}

TEST_F(RoundControllerTest, bingoIsReportedToQuestsAndAnalytics)
{
    struct Quest : QuestBase {
        void bingoClaimed(
            bool x2, std::uint32_t place, const std::vector<std::string>& patterns, StakeData*) override
        {
            reported = std::to_string(x2) + " " + std::to_string(place);
            for (const std::string& pattern : patterns)
                reported += " " + pattern;
        }

        std::string reported;
    };
    begin(2);
    const auto quest = make<Quest>();
    gameManager()->questModel()->activateQuest(quest, false, false);
    round->daub(round->drop(Powerup::X2));
    for (std::size_t cell = 0; cell < 5; ++cell)
        if (!round->cell(cell).marked())
            round->daub(cell);
    for (const std::size_t cell : {5U, 10U, 14U, 19U})
        if (!round->cell(cell).marked())
            round->daub(cell);
    const FreshLog log;
    sendAnalytics();
    controller()->confirmBingo(round->card()->card()->cardId, 1);
    EXPECT_EQ(quest->reported, "1 1 column rows");
    EXPECT_TRUE(player().isFirstPlaceBingo());
    EXPECT_TRUE(round->card()->bingoComplete());
    EXPECT_FALSE(controller()->isX2Active(0));

    controller()->confirmBingo(999, 2); // a card that is not shown
    EXPECT_EQ(player().bingosInARound(), 2U);
    pass(0.1);
    EXPECT_TRUE(log.has("cardBingoed"));
}

TEST_F(RoundControllerTest, connectionWarningIsOnCardsOnlyDuringRound)
{
    begin();
    const ConnectionProblemIndicator* inRound = round->cards()->connectionProblemIndicator();
    controller()->showConnectionWarning();
    EXPECT_TRUE(inRound->showing());
    controller()->hideConnectionWarning();
    EXPECT_FALSE(inRound->showing());
    round->screen()->setState(GameScreen::STATE_PRE_GAME);
    controller()->showConnectionWarning();
    EXPECT_FALSE(inRound->showing());
}

class RoundOverTest : public RoundControllerTest {
protected:
    void finish(const protocol::RoundOverMessage& message)
    {
        make<RoundOverCommand>(round->screen(), message)->execute();
    }

    static protocol::RoundOverMessage prizes(
        const std::vector<std::pair<protocol::Type, std::uint32_t>>& prizes)
    {
        protocol::RoundOverMessage message;
        for (const auto& [type, quantity] : prizes) {
            auto* prize = message.add_prizes();
            prize->set_type(type);
            prize->set_quantity(quantity);
        }
        return message;
    }
};

TEST_F(RoundOverTest, earningsAreCreditedImmediately)
{
    begin();
    protocol::StakeDataMessage stake;
    stake.set_multiplier(2);
    stake.set_pointsbonus("1.5");
    round->room()->setStakeData(make<StakeData>(stake).get());
    round->room()->setCardsPlayed(1);
    player().setLiveEventScoreEarned(101);
    player().setCashEarnedInRound(7);
    player().setXpEarned(30);
    player().setBingosInARound(2);
    protocol::RoundOverMessage message =
        prizes({{protocol::SCORE, 30}, {protocol::CASH, 50}, {protocol::SCORE, 20}});
    message.mutable_chest_win()->set_type(protocol::GOLD);
    message.mutable_chest_win()->set_seed(77);
    const std::uint32_t cash = player().cashCount();
    const FreshLog log;
    sendAnalytics();
    finish(message);
    EXPECT_EQ(player().cashCount(), cash + 57);
    EXPECT_EQ(player().liveEventScoreEarned(), 227U); // 151 times 1.5
    EXPECT_EQ(player().xpCount(), 30U);
    EXPECT_EQ(player().gamesCount(), 10U);
    EXPECT_EQ(player().sequenceRoundWinsCount(), 1);
    EXPECT_TRUE(gameManager()->chestsData()->hasNewChests());
    EXPECT_FALSE(round->screen()->resultsUI());
    pass(2.1);
    EXPECT_TRUE(log.has("roundOver"));
    EXPECT_TRUE(round->screen()->resultsUI());
}

TEST_F(RoundOverTest, highestLevelIsNotReachedAgain)
{
    begin();
    gameManager()->gameData()->deserializeStaticData(read<protocol::StaticDataMessage>(
        "levels { xp_level: 1 xp_count: 0 } levels { xp_level: 2 xp_count: 100 }"));
    player().setXpCount(100);
    player().setXpEarned(45);
    finish({});
    EXPECT_EQ(player().xpCount(), 100U);
    pass(7);
    ASSERT_TRUE(round->screen()->resultsUI());
    for (const StarTitle* title : findViews<StarTitle>(round->screen()->resultsUI()))
        EXPECT_NE(title->text(), "LEVEL UP!");
}

// The tutorial has cleared the cards by then.
TEST_F(RoundOverTest, questsHearHowManyCardsATutorialRoundHad)
{
    struct Quest : QuestBase {
        void roundEnd(std::int32_t numCards, StakeData*) override { cards = numCards; }

        std::int32_t cards = 0;
    };
    begin(2);
    const auto quest = make<Quest>();
    gameManager()->questModel()->activateQuest(quest, false, false);
    player().clearCards();
    make<RoundOverCommand>(round->screen(), protocol::RoundOverMessage(), true)->execute();
    EXPECT_EQ(quest->cards, 2);
    pass(2.1);
}

// 1.1 is not exact as a double: 100 * 1.1 is above 110, and 110 / 1.1 below 100.
TEST_F(RoundOverTest, tenPercentBonusOnAHundredPointsIsTen)
{
    begin();
    protocol::StakeDataMessage stake;
    stake.set_multiplier(2);
    stake.set_pointsbonus("1.1");
    round->room()->setStakeData(make<StakeData>(stake).get());
    round->room()->setCardsPlayed(1);
    finish(prizes({{protocol::SCORE, 100}}));
    EXPECT_EQ(player().liveEventScoreEarned(), 110U);
    const ResultsSummary summary({});
    EXPECT_EQ(summary.score, 100);
    EXPECT_EQ(summary.scoreWithBonus, 110);
    pass(2.1);
}

TEST_F(RoundOverTest, completedCollectionPagesRaiseScoreAndExperience)
{
    begin();
    const auto signIn = read<protocol::SignInOkMessage>(R"(
        player { items { item_id: 1 owned: true } items { item_id: 2 owned: true } }
        collection_info { collection_id: 1 }
        static_data { collection_data {
            collection_id: 1
            pages { id: 1 items { item_id: 1 } permanent_prizes { type: 1 quantity: 50 } }
            pages { id: 2 items { item_id: 2 } permanent_prizes { type: 3 quantity: 25 } }
        } })");
    gameManager()->collectionsData()->deserializeStaticData(signIn.static_data());
    gameManager()->collectionsData()->deserializePlayerInventory(signIn.player().items());
    gameManager()->tournamentData()->deserialize(signIn);
    player().setXpEarned(40);
    finish(prizes({{protocol::SCORE, 100}}));
    EXPECT_EQ(player().liveEventScoreEarned(), 150U);
    EXPECT_EQ(player().xpCount(), 50U);
    pass(2.1);
}

TEST_F(RoundOverTest, spectatorEarnsNothing)
{
    begin();
    player().setIsActivePlayer(false);
    player().setXpEarned(30);
    finish(prizes({{protocol::CASH, 50}}));
    pass(2.1);
    EXPECT_EQ(player().gamesCount(), 9U);
    EXPECT_EQ(player().xpCount(), 0U);
    EXPECT_FALSE(round->screen()->resultsUI());
}

// This happens when a texture fails to load and the game asks the player to reload.
TEST_F(RoundOverTest, noResultsIfPlayerIsSignedOutMeanwhile)
{
    begin();
    finish({});
    Room::setCurrent(nullptr);
    Player::setCurrent(nullptr);
    pass(3);
    EXPECT_FALSE(round->screen()->resultsUI());
}

TEST_F(RoundOverTest, reloadBeforeResultsIsSafe)
{
    begin();
    finish({});
    round->destroy();
    round = nullptr;
    Object::sweep();
    pass(3);
}

}
