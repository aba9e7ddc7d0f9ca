/*
 * Tests the envelope functions and the record rules at their edge cases, such as NaN weights, a
 * social id of "0" and a player id that needs more than 32 bits. Each test builds its own
 * messages, so their order does not matter.
 */
#include "protocol/records.h"

#include "protocol/envelope.h"
#include "protocol/wire.h"

using namespace protocol;

namespace {

TEST(EnvelopeTest, putAddsMessagesAndContentsListsThem)
{
    BaseMessage envelope;
    envelope.set_protocol_version(1);
    EXPECT_TRUE(put(LeaveMessage(), envelope));
    BallMessage ball;
    ball.set_number(17);
    EXPECT_TRUE(put(ball, envelope));
    EXPECT_FALSE(put(CommodityItemMessage(), envelope)) << "only sent inside other messages";

    // The protocol version is set too, but it is a number and not a message, so two entries are
    // expected.
    const auto messages = contents(envelope);
    ASSERT_EQ(messages.size(), 2);
    // The leave message was added first but is listed second, because field order counts.
    // Comparing addresses shows that the list points into the envelope.
    EXPECT_EQ(messages[0], &envelope.ball_message());
    EXPECT_EQ(messages[1], &envelope.leave_message());
    // Field 2 holds the ball number 17 (0x11), field 12 the empty leave message and field 51 the
    // version. The length 9 is given because the literal contains a zero byte.
    EXPECT_EQ(encode(envelope), std::string("\x12\x02\x08\x11\x62\0\x98\x03\x01", 9));
}

TEST(RecordsTest, invalidWeightsCountAsZero)
{
    EXPECT_EQ(validWeight(0.5), 0.5);
    // A weight that is not set is NaN.
    for (const double weight : {double(ChestDropWeightMessage().weight()), -1.0, double(INFINITY), 0.0})
        EXPECT_EQ(validWeight(weight), 0) << weight;
}

TEST(RecordsTest, botsHaveAnAvatarButNoSocialId)
{
    PlayerMessage player;
    EXPECT_FALSE(isBot(player));
    player.set_avatar("bots/7.png");
    EXPECT_TRUE(isBot(player));
    player.set_facebook_id_string("0");
    EXPECT_TRUE(isBot(player));
    player.set_facebook_id_string("10");
    EXPECT_FALSE(isBot(player));
}

TEST(RecordsTest, checkSumDependsOnItsCounters)
{
    PlayerMessage player;
    player.set_player_id(4294967296 + 12);
    player.set_coins_count(4294967295);
    const auto before = checkSum(player);
    const auto changed = [&](auto change) {
        PlayerMessage other = player;
        change(other);
        return checkSum(other) != before;
    };
    // Going from 12 to 13 raises each of the four remainders by one, so the sum grows by 4.
    EXPECT_TRUE(changed([](auto& other) { other.set_player_id(13); }));
    EXPECT_TRUE(changed([](auto& other) { other.set_coins_count(4294967294); }));
    EXPECT_TRUE(changed([](auto& other) { other.set_xp_count(1); }));
    EXPECT_TRUE(changed([](auto& other) { other.set_xp_level(1); }));
    EXPECT_TRUE(changed([](auto& other) { other.set_magicboxes_opened_count(1); }));
    EXPECT_FALSE(changed([](auto& other) { other.set_player_id(12); }))
        << "only the low half of the id counts";
    EXPECT_FALSE(changed([](auto& other) { other.set_bingos_count(1); }));
}

}
