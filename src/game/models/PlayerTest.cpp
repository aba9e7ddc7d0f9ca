/*
 * Checks how a player's balances, XP, round earnings, cards and false claims change. A test
 * describes the account in protobuf text, gets the player from `signIn`, drives him through
 * setters and reads the result back through getters. A further `signIn` in the same test starts
 * again from the fields it is given, but what the game manager's models hold stays, so counts
 * there add up over the cases of a loop. Static data such as the level table has to be loaded
 * before the sign-in that relies on it.
 */
#include "game/models/Player.h"

#include "game/Constants.h"
#include "game/models/ModelTest.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/game/GameData.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/tournament/TournamentData.h"

namespace {

class PlayerTest : public ModelTest {
protected:
    /// Defines levels at 0, 100, 200... XP. Each rewards ten times its number in cash, and one daub power-up.
    static void setLevels(int count)
    {
        protocol::StaticDataMessage data;
        for (int level = 1; level <= count; ++level)
            *data.add_levels() = read<protocol::XpLevelDataMessage>("xp_level: " + std::to_string(level)
                + " xp_count: " + std::to_string(100 * (level - 1)) + " rewards { type: 0 quantity: "
                + std::to_string(10 * level) + " } rewards { type: 3 quantity: 1 powerup_type: 1 }");
        // With a count of 0 the message is empty, which leaves the game without a level table.
        gameManager()->gameData()->deserializeStaticData(data);
    }
};

TEST_F(PlayerTest, balancesNeitherGoNegativeNorOverflow)
{
    constexpr std::uint32_t most = std::numeric_limits<std::uint32_t>::max();
    struct Case {
        std::uint32_t balance;
        std::int64_t change;
        std::uint32_t result;
        int events;
    };
    // A debit larger than the balance is refused as a whole, not cut to what is there: 100 - 101
    // leaves 100 and fires no event. A credit past the top stops at the maximum. The two 64-bit
    // extremes catch arithmetic that would overflow when it adds to the balance or negates the
    // change.
    for (const Case& each : {Case{100, -40, 60, 1}, Case{100, 0, 100, 0}, Case{100, -100, 0, 1},
             Case{100, -101, 100, 0}, Case{0, -1, 0, 0}, Case{most - 5, 10, most, 1},
             Case{7, std::numeric_limits<std::int64_t>::max(), most, 1},
             Case{7, std::numeric_limits<std::int64_t>::min(), 7, 0}}) {
        const std::string quantity = std::to_string(each.balance);
        // Cash is listed twice on purpose: the later entry has to replace the 1, not add to it.
        Player* player = signIn("account { type: 0 quantity: 1 } account { type: 0 quantity: " + quantity
            + " } account { type: 8 quantity: " + quantity + " }");
        int events = 0;
        // Added after the sign-in, so that filling the account is not counted. Dust changes by the
        // same amount below and must not raise this count.
        player->addEventListener(Player::EVENT_CASH_CHANGE, {player, [&events] { ++events; }});
        player->updateCashCount(each.change, "debug");
        player->updateDustCount(each.change, "debug");
        EXPECT_EQ(player->cashCount(), each.result) << each.balance << " and " << each.change;
        EXPECT_EQ(player->dustCount(), each.result) << each.balance << " and " << each.change;
        EXPECT_EQ(events, each.events) << each.balance << " and " << each.change;
    }
    EXPECT_TRUE(hasLogged("Insufficient balance"));
}

TEST_F(PlayerTest, reserveIsReleasedOnceByTheLatestCall)
{
    Player* player = signIn();
    player->grantCash(500, "quest");
    EXPECT_EQ(player->cashCount(), 500U);
    EXPECT_EQ(player->reservedCashCount(), 500);
    // The delay is in seconds, while `pass` takes milliseconds. This release would come at 1500,
    // but the call at 1400 moves it to 1400 + 650 = 2050.
    player->cleanReservedCashCount(1.5);
    pass(1400);
    player->cleanReservedCashCount(0.65);
    pass(600);
    // The time is now 2000, past the first deadline, and the reserve is still whole. Cash granted
    // while a release is pending joins the reserve and goes with it at 2050.
    player->grantCash(20, "quest");
    EXPECT_EQ(player->reservedCashCount(), 520);
    pass(60);
    EXPECT_EQ(player->reservedCashCount(), 0);
    player->grantCash(20, "quest");
    // A release that has fired does not repeat: a later grant stays reserved until the next call.
    pass(2000);
    EXPECT_EQ(player->reservedCashCount(), 20);
    player->cleanReservedCashCount();
    EXPECT_EQ(player->reservedCashCount(), 0);
    // Together 3,000,000,000, which fits the unsigned balance but not the signed reserve, so the
    // reserve stops at its maximum.
    for (int i = 0; i < 2; ++i)
        player->grantCash(1'500'000'000, "quest");
    EXPECT_EQ(player->reservedCashCount(), std::numeric_limits<std::int32_t>::max());
}

TEST_F(PlayerTest, buildsFullNamesAndSafeAvatarUrls)
{
    EXPECT_EQ(signIn("first_name: 'Ann'")->fullName(), "Ann");
    EXPECT_EQ(signIn("first_name: 'Ann' last_name: 'Lee'")->fullName(), "Ann Lee");
    // The space belongs to the last name and stays even without a first name.
    EXPECT_EQ(signIn("last_name: 'Lee'")->fullName(), " Lee");

    // A ready URL wins over the id, and an id of "0" counts as none.
    EXPECT_EQ(Player::getAvatarURL("http://a/b.png", "5"), "http://a/b.png");
    EXPECT_EQ(Player::getAvatarURL("", "0"), "");
    // The id becomes one path segment, so its slash, question mark and other reserved characters
    // have to be escaped, or they would alter the path and the query.
    const std::string image = Player::getAvatarURL("", "5/me?x=1&", 40, 50);
    EXPECT_TRUE(image.starts_with(Constants::SOCIAL_HOST() + "/v")) << image;
    EXPECT_TRUE(image.ends_with("/5%2Fme%3Fx%3D1%26/picture?width=40&height=50")) << image;

    EXPECT_EQ(signIn()->avatarSource(), "");
    // Unlike in the id above, the slash survives here, because the avatar is a relative path.
    EXPECT_EQ(signIn("avatar: 'avatars/a b?.png'")->avatarSource(),
        Constants::AVATARS_URL() + "avatars/a%20b%3F.png");
    EXPECT_TRUE(signIn("avatar: 'a' facebook_id_string: '0'")->isBot());
    EXPECT_FALSE(signIn("avatar: 'a' facebook_id_string: '5'")->isBot());
}

TEST_F(PlayerTest, xpRaisesLevelAndGrantsLevelRewards)
{
    struct Case {
        std::uint32_t xp, earned;
        std::uint32_t newXp, newLevel;
        std::uint32_t cash, powerups;
    };
    setLevels(5);
    // For 250 + 200 the sum of 450 is cut to 400, where the last level begins; levels 4 and 5 are
    // reached and pay 40 + 50 = 90. XP that already lies above the last threshold, as 520 does, is
    // neither raised nor lowered.
    for (const Case& each : {Case{250, 10, 260, 3, 0, 0}, Case{250, 200, 400, 5, 90, 2},
             Case{0, 100, 100, 2, 20, 1}, Case{395, 10, 400, 5, 50, 1}, Case{520, 120, 520, 5, 0, 0}}) {
        // The level sent here is wrong for most cases: it has to be derived from the XP, or levels
        // reached long ago would be rewarded again.
        Player* player = signIn("xp_level: 1 xp_count: " + std::to_string(each.xp));
        player->setXpEarned(each.earned);
        const auto rewards = player->consumeExp();
        const std::string name = std::to_string(each.xp) + " and " + std::to_string(each.earned);
        EXPECT_EQ(player->xpCount(), each.newXp) << name;
        EXPECT_EQ(player->xpLevel(), each.newLevel) << name;
        EXPECT_EQ(player->cashCount(), each.cash) << name;
        EXPECT_EQ(player->reservedCashCount(), 0) << name;
        // Both entries are present even when no level was gained; their quantities are then 0.
        ASSERT_EQ(rewards.size(), 2U);
        EXPECT_EQ(rewards[0].quantity(), each.cash) << name;
        EXPECT_EQ(rewards[1].quantity(), each.powerups) << name;
    }
    // The sum over the cases above, 2 + 1 + 1, as the power-up model outlives each player.
    EXPECT_EQ(gameManager()->powerupModel()->getPowerupCount(Powerup::DAUB), 4);

    // Without a table the level from the sign-in stands and the XP grows without a cap.
    setLevels(0);
    Player* player = signIn("xp_level: 3 xp_count: 250");
    player->setXpEarned(60);
    player->consumeExp();
    EXPECT_EQ(player->xpCount(), 310U);
    EXPECT_EQ(player->xpLevel(), 3U);
}

/// Records the events that a quest receives.
struct RecordingQuest : QuestBase {
    void cashCollected(std::int32_t quantity, const std::string& source) override
    {
        events += source + " " + std::to_string(quantity) + "; ";
    }

    void scoreEarned(std::int32_t score, StakeData* stake) override
    {
        events += "score " + std::to_string(score) + " x" + std::to_string(stake->multiplier) + "; ";
    }

    std::string events;
};

TEST_F(PlayerTest, roundEndCreditsAndReservesEarnings)
{
    const auto quest = make<RecordingQuest>();
    gameManager()->questModel()->activateQuest(quest, false, false);
    PowerupModel* powerups = gameManager()->powerupModel();
    // Signs in afresh, so that cash and score of an earlier round don't leak into the next.
    const auto endRound = [&](std::uint32_t used) {
        Player* player = signIn();
        player->setCashEarnedFromRoundPrizes(30);
        player->setCashEarnedInRound(15);
        player->setLiveEventScoreEarned(200);
        player->setPowerupsUsedInRound(used);
        return player->consumeEarned();
    };
    EXPECT_TRUE(endRound(11).empty());
    EXPECT_EQ(Player::current()->powerupsEarned(), 0);
    EXPECT_EQ(powerups->reservedPowerupsCount(), 0) << "without a table nothing is granted";
    // Prizes and daubs reach the quest as separate sources, though they are credited as one sum of
    // 30 + 15 = 45.
    EXPECT_EQ(quest->events, "bingoPrize 30; daubCell 15; score 200 x1; ");
    EXPECT_EQ(Player::current()->cashCount(), 45U);
    EXPECT_EQ(Player::current()->reservedCashCount(), 45);
    EXPECT_EQ(Player::current()->currentLiveEventScore(), 200);

    // A single type with weight makes the random drop predictable. Two power-ups used are too few
    // for a drop, eleven bring three.
    powerups->deserializeStaticData(read<protocol::StaticDataMessage>(
        "powerup_drop { round_powerup_drop { rare_drop_weights { type: 6 weight: 1 } } }"));
    EXPECT_TRUE(endRound(2).empty());
    EXPECT_EQ(endRound(11), (PowerupCounts{{Powerup::INSTABINGO, 3}}));
    EXPECT_EQ(Player::current()->powerupsEarned(), 3);
    EXPECT_EQ(powerups->reservedPowerupsCount(), 3);
}

TEST_F(PlayerTest, cardsAreGeneratedAndRefunded)
{
    Player* player = signIn();
    player->debugCreateCards(2);
    ASSERT_EQ(player->cards().size(), 2U);
    EXPECT_EQ(player->cardsIdsHash(), "10");
    for (const auto& card : player->cards()) {
        ASSERT_EQ(card->numbers.size(), 24U);
        EXPECT_EQ(std::set(card->numbers.begin(), card->numbers.end()).size(), 24U);
        for (std::size_t i = 0; i < 24; ++i) {
            // Numbers run row by row over a 5 by 5 card without its centre, cell 12, so later
            // indexes shift by one. Index 12 is cell 13 in column 3, whose numbers are 46 to 60.
            const std::size_t cell = i < 12 ? i : i + 1;
            EXPECT_EQ((card->numbers[i] - 1) / 15, cell % 5) << "a number in a wrong column";
        }
    }
    gameManager()->tournamentData()->deserialize(
        read<protocol::SignInOkMessage>("tournament_info { live_event_tier: 5 }"));
    player->refundAndClearCards();
    EXPECT_EQ(player->cashCount(), 10U);
    EXPECT_FALSE(player->hasCards());
    // The first refund took the cards away, so a repeat must pay nothing.
    player->refundAndClearCards();
    EXPECT_EQ(player->cashCount(), 10U);
}

TEST_F(PlayerTest, priceAndWinsOfTheCardsOutliveThePlayerObject)
{
    signIn()->setCardsPrice(30);
    Player::current()->debugCreateCards(2);
    EXPECT_TRUE(Player::current()->addWonCard(1));
    Player* player = signIn(); // after a reconnect
    player->debugCreateCards(2);
    // The win was recorded before the reconnect, so adding it again reports that it is not new.
    EXPECT_FALSE(player->addWonCard(1));
    EXPECT_FALSE(player->hasWon(0));
    player->refundAndClearCards();
    EXPECT_EQ(player->cashCount(), 30U);
    player->refundLostCards();
    EXPECT_EQ(player->cashCount(), 30U);

    // Setting a price starts a new purchase, which drops the wins of the former one.
    player->setCardsPrice(40);
    EXPECT_FALSE(player->hasWon(1)) << "these are other cards";
    player = signIn();
    // The price comes back although this player object holds no cards, and the second call finds
    // nothing left to refund.
    for (int i = 0; i < 2; ++i)
        player->refundLostCards();
    EXPECT_EQ(player->cashCount(), 40U);
    player->setCardsPrice(50);
    // Clearing without a refund also forgets the price of 50, so nothing can be claimed
    // afterwards.
    player->clearCards(); // at the end of the round
    player->refundLostCards();
    EXPECT_EQ(player->cashCount(), 40U);
}

TEST_F(PlayerTest, falseClaimsAreCountedPerRoomType)
{
    Player* player = signIn();
    player->setBadBingoFinishTime("farm", 1, 5000);
    player->setBadBingoFinishTime("farm2", 1, 6000);
    player->setBadBingoTimeCoefficient("farm", 1, 2);
    EXPECT_EQ(player->getBadBingoFinishTime("farm", 2), 0);
    // The coefficient was set with 1 and is read with 2: it is shared by the whole room type,
    // unlike the finish time.
    EXPECT_EQ(player->getBadBingoTimeCoefficient("farm", 2), 2);
    player->clearBadBingoFinishTimes("farm2");
    EXPECT_EQ(player->getBadBingoFinishTime("farm", 1), 5000);
    player->setBadBingoFinishTime("farm2", 1, 6000);
    // Clearing "farm" also reaches "farm2", whereas clearing "farm2" above left "farm" alone. The
    // coefficient goes with the times.
    player->clearBadBingoFinishTimes("farm");
    EXPECT_EQ(player->getBadBingoFinishTime("farm2", 1), 0);
    EXPECT_EQ(player->getBadBingoTimeCoefficient("farm", 1), 0);
}

}
