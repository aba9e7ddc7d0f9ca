/*
 * Checks two rules that apply during a round: the growing lockout after a false bingo claim, and
 * the daub hints, which are free in early rounds and then use up purchased ones. The hint cases
 * set the server's rules and sign in a player with a given number of games and cards, since both
 * decide whether hints are enabled and whether one is consumed.
 */
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/BadBingoPenalty.h"
#include "game/models/GameHintsManager.h"
#include "game/models/ModelTest.h"
#include "game/net/ClientDataManager.h"

namespace {

using BadBingoPenaltyTest = ModelTest;

TEST_F(BadBingoPenaltyTest, growsWithEachFalseClaimOnAnyCard)
{
    Player* player = signIn();
    BadBingoPenalty first(player, "room", 1), second(player, "room", 2), elsewhere(player, "other", 1);
    // The first claim locks for 5999 ms and the second for 10999: 5000 more for each earlier claim
    // in the room, plus 999. The count is shared by the room's cards, but each card has its own
    // finish time.
    first.begin(first.count(), 100'000);
    EXPECT_EQ(first.finishTime(), 105'999);
    EXPECT_EQ(second.finishTime(), 0);
    second.begin(second.count(), 100'000);
    EXPECT_EQ(second.finishTime(), 110'999);
    EXPECT_EQ(first.count(), 2);
    EXPECT_EQ(elsewhere.count(), 0);
    player->clearBadBingoFinishTimes("room");
    EXPECT_EQ(second.count(), 0);
    EXPECT_EQ(second.finishTime(), 0);
}

TEST_F(BadBingoPenaltyTest, countsDownByWholeSeconds)
{
    // Part seconds are cut off, so the extra 999 ms of a penalty keep 0:05 on display for almost a
    // full second. Times already past show as 0:00.
    for (const auto& [left, text] : {std::pair(5999, "0:05"), {5000, "0:05"}, {4999, "0:04"}, {999, "0:00"},
             {0, "0:00"}, {-5000, "0:00"}, {65'999, "1:05"}})
        EXPECT_EQ(BadBingoPenalty::timeLeft(1'000'000 + left, 1'000'000), text);
}

class GameHintsManagerTest : public ModelTest {
protected:
    // Each call signs the player in again, so the game count and the cards are both replaced.
    void play(std::uint32_t games, std::vector<std::uint32_t> cardIds)
    {
        Player* player = signIn("player_id: 7 games_count: " + std::to_string(games));
        protocol::BuyCardsOkMessage cards;
        for (const std::uint32_t id : cardIds)
            cards.add_cards()->set_card_id(id);
        player->parseCardMessages(cards.cards());
    }

    void setRules(bool enabled, std::uint32_t freeRounds, std::uint32_t price = 0)
    {
        protocol::StaticDataMessage data;
        data.set_daub_hints_enabled(enabled);
        data.set_free_daub_hint_rounds(freeRounds);
        data.set_daub_hints_price(price);
        hints->deserializeStaticData(data);
    }

    GameHintsManager* hints = gameManager()->gameHintsManager();
};

TEST_F(GameHintsManagerTest, areFreeAtFirstThenConsumePurchasedHints)
{
    play(5, {1, 2});
    setRules(false, 3);
    hints->add(2);
    // Purchased hints don't help while the server has the feature switched off.
    EXPECT_FALSE(hints->isEnabled());

    setRules(true, 3);
    EXPECT_TRUE(hints->isEnabled());
    hints->useDaubHint("12");
    EXPECT_EQ(hints->purchasedDaubHint(), 1) << "rounds 4 to 8 have hints, but use up purchased ones";

    // With ten free rounds, a player with nine games is still in the free phase, so the purchased
    // hint is kept.
    setRules(true, 10);
    play(9, {3});
    hints->useDaubHint("3");
    EXPECT_EQ(hints->purchasedDaubHint(), 1);
}

TEST_F(GameHintsManagerTest, oneHintCoversOneSetOfCards)
{
    setRules(true, 3);
    play(12, {4, 5});
    EXPECT_FALSE(hints->isEnabled());
    hints->add(1);
    // This is called when any round ends, even if the player's cards are for the next one.
    hints->useDaubHint(Player::current()->cardsIdsHash());
    EXPECT_EQ(hints->purchasedDaubHint(), 0);
    // The last hint is spent, but it still covers the cards it was used on.
    EXPECT_TRUE(hints->isEnabled());
    hints->add(1);
    hints->useDaubHint(Player::current()->cardsIdsHash());
    EXPECT_EQ(hints->purchasedDaubHint(), 1) << "the same cards";
    hints->useDaubHint("");
    EXPECT_EQ(hints->purchasedDaubHint(), 1) << "a spectator";

    // Clears the stored balance directly. The current cards stay covered, and only a new set needs
    // another hint.
    gameManager()->clientDataManager()->setValue("purchasedDaubHints", 0);
    EXPECT_TRUE(hints->isEnabled());
    play(12, {6});
    EXPECT_FALSE(hints->isEnabled());
}

TEST_F(GameHintsManagerTest, fadeOverTheFirstRounds)
{
    // Each entry holds the games played, the opacity and the number of animation passes. Opacity
    // drops by 0.2 a round from 0.8 at four games to 0.2 at seven, and is full again from eight.
    for (const auto& [games, alpha, passes] : {std::tuple(1, 1.0, 4), {2, 1.0, 2}, {3, 1.0, 1}, {4, 0.8, 1},
             {7, 0.2, 1}, {8, 1.0, 1}, {5000, 1.0, 1}}) {
        protocol::SignInOkMessage signedIn;
        signedIn.mutable_player()->set_games_count(std::uint32_t(games));
        // The tutorial manager is told the game count separately, as play() passes it only to the
        // player.
        gameManager()->tutorialManager()->handleSignInOkMessage(signedIn);
        play(std::uint32_t(games), {});
        EXPECT_NEAR(hints->cellHintAlpha(), alpha, 1e-9) << games;
        EXPECT_EQ(hints->cellAnimationRepeatCount(), passes) << games;
    }
    gameManager()->tutorialManager()->handleSignInOkMessage({});
    play(0, {});
    EXPECT_EQ(hints->cellAnimationRepeatCount(), 0) << "repeats forever in the first round";
}

TEST_F(GameHintsManagerTest, areBoughtWithCash)
{
    setRules(true, 0, 30);
    play(20, {});
    Player::current()->setCashCount(100, "test");
    EXPECT_FALSE(hints->purchase(0));
    EXPECT_FALSE(hints->purchase(4));
    // At 30 each this costs 60,000,000,000, which wraps to a negative number in 32 bits and would
    // then look affordable.
    EXPECT_FALSE(hints->purchase(2'000'000'000));
    // Three cost 90 of the 100 cash, while the four refused above would cost 120.
    EXPECT_TRUE(hints->purchase(3));
    EXPECT_EQ(Player::current()->cashCount(), 10);
    EXPECT_EQ(hints->purchasedDaubHint(), 3);
}

}
