/*
 * Checks the cash values of gifts and the collection limit, first on the table generator and the
 * seed alone, then through the game's model. In the fixture, restore() signs in with a given cycle
 * state, receive() delivers gifts, and collectAll() accepts and collects what the inbox offers.
 * The client data survives restore(), so a cash table can continue across sign-ins.
 */
#include "game/models/gifts/GiftsModel.h"

#include "game/models/ModelTest.h"
#include "game/net/ClientDataManager.h"

#include <numeric>

namespace {

using Strategy = GiftGenerationStrategy;

constexpr int HOUR = 3'600'000;

TEST(GiftCashTableTest, seedOneGivesTheKnownTable)
{
    const Strategy::CashTable known{10, 6, 4, 3, 3, 3, 3, 3, 3, 2, 1, 2, 2, 2, 2, 1, 2, 1, 2, 2, 1, 2, 2, 2,
        2, 3, 2, 2, 2, 1, 2, 1, 1, 2, 2, 2, 2, 1, 1, 1, 2, 2, 1, 2, 2, 1, 1, 2, 2, 1, 2, 1, 2, 2, 2, 1, 2, 2,
        1, 2, 2, 2, 2, 2, 2, 1, 1, 3, 1, 2, 2, 2, 1, 2, 2, 2, 1, 2, 2, 2};
    EXPECT_EQ(Strategy::generateInboxGiftsCashTable(1, 80, 8), known);
    EXPECT_EQ(Strategy::generateInboxGiftsCashTable(77, 2, 8), (Strategy::CashTable{10, 6}));
    EXPECT_EQ(Strategy::generateInboxGiftsCashTable(77, 1, 8), Strategy::CashTable{10});
}

TEST(GiftCashTableTest, seedsOutsideTheGeneratorsRangeAreShuffledToo)
{
    // Each table of 80 adds up to 160, as for seed 1. Values still in descending order would mean
    // that nothing was shuffled.
    for (const std::int32_t seed : {0, -1, INT32_MIN, INT32_MAX}) {
        const auto table = Strategy::generateInboxGiftsCashTable(seed, 80, 8);
        EXPECT_EQ(std::accumulate(table.begin(), table.end(), 0), 160) << seed;
        EXPECT_FALSE(std::ranges::is_sorted(table, std::greater())) << seed;
    }
}

TEST(GiftCashTableTest, seedComesFromTheLeadingDigitsOfEitherId)
{
    // 4294967301 is 2^32 + 5 and wraps to 5. A request id of "0" has digits, so the sender's 7 is
    // ignored and the result is raised to 1.
    const std::tuple<const char*, const char*, std::int32_t> cases[]{{"42_100", "7", 42}, {"12.75", "", 12},
        {"4294967301", "", 5}, {"2147483648", "", INT32_MIN}, {"0", "7", 1}, {"x1", "7a", 7}, {"-5", "", 1}};
    for (const auto& [request, sender, seed] : cases)
        EXPECT_EQ(make<IncomingGiftData>(request, sender)->seed(), seed) << request;
}

class GiftsModelTest : public ModelTest {
protected:
    // restore() converts the time of an hour ago to an unsigned number, so the clock must be past
    // its first hour.
    GiftsModelTest() { pass(100 * HOUR); }

    static GiftsModel* model() { return gameManager()->giftsModel(); }

    /// Signs in again without changing the client data. The acceptance cycle began an hour ago, and `collected` gifts
    /// have been collected in it.
    static void restore(std::uint32_t collected)
    {
        signIn();
        model()->clear();
        protocol::SignInOkMessage message;
        message.mutable_player()->set_gifts_accepted_in_session_count(collected);
        message.mutable_player()->set_last_gift_accepted_timestamp_millis(
            std::uint64_t(TimeService::serverTimeMs() - HOUR));
        model()->parseSignInMessage(message);
    }

    static void receive(std::int64_t firstId, int count)
    {
        GiftsModel::UnacceptedGifts gifts;
        for (int i = 0; i < count; ++i)
            gifts.Add()->set_request_id(std::to_string(firstId + i));
        model()->deserializeUnacceptedGifts(gifts);
    }

    static void collectAll()
    {
        // The loop runs over a list returned by value, so accepting gifts does not disturb it.
        for (const Ref<IncomingGiftData>& gift : model()->getUncollectedGifts())
            model()->addToProvisionallyAcceptedGifts(gift);
        model()->collectAcceptedInSessionGifts();
    }

    static std::vector<int> cashValues()
    {
        std::vector<int> cash;
        for (const Ref<IncomingGiftData>& gift : model()->giftRequests())
            cash.push_back(gift->cashBonus);
        return cash;
    }
};

TEST_F(GiftsModelTest, limitsCollectionUntilTheCycleEnds)
{
    restore(75);
    receive(1, 10);
    // 75 of 80 places are used, which leaves 5 for the 10 gifts.
    ASSERT_EQ(model()->getUncollectedGifts().size(), 5U);
    model()->addToProvisionallyAcceptedGifts(model()->giftRequests()[0]);
    EXPECT_EQ(model()->getUncollectedGifts().size(), 4U);
    collectAll();
    EXPECT_TRUE(model()->limitReached());
    EXPECT_TRUE(model()->getUncollectedGifts().empty());
    EXPECT_EQ(model()->timeToWaitForNextGift(), 22 * HOUR);

    // The 23-hour cycle began an hour before the test; the extra second moves the clock past its
    // end.
    pass(22 * HOUR + 1000);
    EXPECT_EQ(model()->getUncollectedGifts().size(), 5U);
    collectAll();
    EXPECT_EQ(model()->timeToWaitForNextGift(), 23 * HOUR);
    receive(100, 80);
    EXPECT_EQ(model()->getUncollectedGifts().size(), 75U);
}

TEST_F(GiftsModelTest, creditsEachAcceptedGiftOnceAndNoneThatWasThrownAway)
{
    restore(0);
    receive(1, 2);
    // Id 2 arrives twice but counts once, so three gifts get 10, 6 and 4. Without the 6 that is
    // thrown away, the credit is 10 + 4 = 14, although the first gift is added twice.
    receive(2, 2);
    ASSERT_EQ(cashValues(), (std::vector{10, 6, 4}));
    model()->giftRequests()[1]->cancelled = true;
    model()->addToProvisionallyAcceptedGifts(model()->giftRequests()[0]);
    model()->addToProvisionallyAcceptedGifts(model()->giftRequests()[0]);
    collectAll();
    EXPECT_EQ(Player::current()->cashCount(), 14U);
    receive(1, 3);
    EXPECT_EQ(model()->availableToAccept(), 0);
}

TEST_F(GiftsModelTest, cashTableContinuesAcrossSignInsUntilItExpires)
{
    restore(0);
    receive(1, 7);
    collectAll();
    pass(22 * HOUR);
    restore(7);
    // The first 7 gifts took positions 0 to 6. After 22 hours the table's period is still running,
    // so seed 1 stays in use although the first id is now 555.
    receive(555, 4);
    EXPECT_EQ(cashValues(), (std::vector{3, 3, 2, 1})) << "positions 7 to 10 of seed 1";

    pass(2 * HOUR);
    restore(7);
    // After 24 hours the table starts again at position 0. The wrapped seed equals NO_SEED, hence
    // the check below that the stored seed is positive.
    receive(4294967295, 82); // the seed wraps to -1
    EXPECT_EQ(cashValues().front(), 10);
    EXPECT_EQ(cashValues().back(), 1) << "beyond the table";
    EXPECT_GT(gameManager()->clientDataManager()->getValue("KEY_GIFT_SESSION_SEED").toNumber(), 0);
}

}
