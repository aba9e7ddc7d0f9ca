/*
 * Checks how a room takes over server messages, when a stake change is announced, how the ball
 * count is estimated over simulated time, and how a timed event overrides a room type's rules.
 * Most cases load static data first, because the timer and the default stake read it from
 * GameData, then join a fresh room and let time pass.
 */
#include "game/models/room/Room.h"

#include "game/models/ModelTest.h"
#include "game/models/game/GameData.h"
#include "game/models/room/RoomsModel.h"

namespace {

class RoomTest : public ModelTest {
protected:
    // The first two values are in milliseconds. They must be set before a timer starts, since the
    // start time of the count is worked out from them.
    static void setBalls(int first, int interval, int threshold)
    {
        protocol::StaticDataMessage data;
        data.set_startballinterval(first);
        data.set_ballinterval(interval);
        data.set_ballthreshold(threshold);
        gameManager()->gameData()->deserializeStaticData(data);
    }

    // Replaces the current room, so a raw pointer from an earlier call stays valid only if the
    // test holds its own Ref.
    static Room* join(const std::string& message = "")
    {
        Room::setCurrent(make<Room>(read<protocol::RoomMessage>(message)).get());
        return Room::current();
    }
};

TEST_F(RoomTest, updateResetsOmittedFieldsExceptRoundId)
{
    Room* room =
        join("is_round_running: true players_count: 9 round_starts_in: 3 round_start_time: 50 round_id: -5");
    EXPECT_EQ(room->roundID(), "-5");
    EXPECT_TRUE(room->hasRoundStartsIn());
    // Only the player count is sent here, so the other fields return to their defaults while the
    // id survives.
    room->updateFromRoomMessage(read<protocol::RoomMessage>("players_count: 2"));
    EXPECT_FALSE(room->isRoundRunning());
    EXPECT_EQ(room->playersCount(), 2U);
    EXPECT_FALSE(room->hasRoundStartsIn());
    EXPECT_EQ(room->roundStartTime(), 0);
    EXPECT_EQ(room->roundID(), "-5");
    EXPECT_EQ(join()->roundID(), Room::UNKNOWN_ROUND_ID);
}

TEST_F(RoomTest, stakeChangeIsDispatchedOnce)
{
    gameManager()->gameData()->deserializeStaticData(read<protocol::StaticDataMessage>(
        "stakes { multiplier: 2 } stakes { multiplier: 1 pointsBonus: '1,3' }"));
    Room* room = join();
    int changes = 0;
    room->addEventListener(Room::CHANGE, {room, [&changes] { ++changes; }});
    // The new room already uses the default stake, which is multiplier 1 although it is listed
    // second, so resetting changes nothing.
    room->resetStake();
    EXPECT_EQ(changes, 0);
    room->setStakeData(gameManager()->gameData()->getStakeDataFor(2));
    room->setStakeData(gameManager()->gameData()->getStakeDataFor(2));
    EXPECT_EQ(changes, 1);
    // A new room starts with the default stake again instead of taking over the choice made in the
    // last one.
    EXPECT_EQ(join()->stakeData()->multiplier, 1);
    // Two cards select the second entry of '1,3', hence a bonus of 3.
    Room::current()->setCardsPlayed(2);
    EXPECT_EQ(Room::current()->getPointsBonusForCurrentCards(), 3);
}

TEST_F(RoomTest, estimatesBallCountWhenJoiningMidRound)
{
    struct Case {
        int first, interval, threshold;
        int secondsIntoRound;
        int count, secondsToNext; // -1 and 0 if not counting
    };
    // At 130 s the last ball is past, as 5 + 30 * 4 = 125 s. Intervals of 0 and below never count.
    // In the last case the threshold times the interval is 4e18, which needs 64 bits.
    for (const Case& each : {Case{5000, 4000, 30, 20, 3, 1}, Case{5000, 4000, 30, 3, 0, 6},
             Case{5000, 4000, 30, 130, -1, 0}, Case{5000, 0, 30, 20, -1, 0}, Case{5000, -4000, 30, 0, -1, 0},
             Case{5000, 2'000'000'000, 2'000'000'000, 5, 0, 2'000'000}}) {
        setBalls(each.first, each.interval, each.threshold);
        Room* room = join();
        room->initBallsTimerFromJoinOk(TimeService::serverTimeMs() - each.secondsIntoRound * 1000);
        const std::string name = std::to_string(each.secondsIntoRound) + " s into a round, a ball every "
            + std::to_string(each.interval) + " ms";
        EXPECT_EQ(room->currentRoundBallsCount(), each.count) << name;
        if (each.count < 0)
            continue;
        // Stops one millisecond short of the next ball, so that the step after it pins down the
        // exact moment of the change.
        pass(each.secondsToNext * 1000 - 1);
        EXPECT_EQ(room->currentRoundBallsCount(), each.count) << name;
        pass(1);
        EXPECT_EQ(room->currentRoundBallsCount(), each.count + 1) << name;
    }
}

// The smallest 64-bit value must be rejected before it is subtracted from the current time, which
// would overflow.
TEST_F(RoomTest, invalidRoundStartTimeCountsNoBalls)
{
    setBalls(5000, 4000, 30);
    for (const std::int64_t time : {std::numeric_limits<std::int64_t>::min(), std::int64_t(0)}) {
        Room* room = join();
        room->initBallsTimerFromJoinOk(time);
        EXPECT_EQ(room->currentRoundBallsCount(), -1) << time;
    }
}

TEST_F(RoomTest, ballCountStopsAtThresholdOrWhenRoomIsLeft)
{
    setBalls(5000, 4000, 3);
    // Holds a reference because the join() further down replaces the current room, which is still
    // examined afterwards.
    const Ref<Room> room = join();
    std::vector<int> counts;
    room->addEventListener(Room::EVENT_ROUND_STATE_UPDATE,
        {room, [&counts, room = room.get()] { counts.push_back(room->currentRoundBallsCount()); }});
    room->startBallsTimer();
    // A second start must not make the balls count twice.
    room->startBallsTimer();
    for (int second = 0; second < 20; ++second)
        pass(1000);
    // Balls fall at 5, 9 and 13 s. The third reaches the threshold, which resets the count to -1
    // before the event.
    EXPECT_EQ(counts, (std::vector{1, 2, -1}));

    room->startBallsTimer();
    // Joining another room stops the old timer without an event, so the list keeps its three
    // entries even after the 5 s to the first ball.
    join();
    pass(6000);
    EXPECT_EQ(counts.size(), 3U);
    EXPECT_EQ(room->currentRoundBallsCount(), -1);
}

TEST_F(RoomTest, eventTemporarilyOverridesRoomRules)
{
    RoomType* type = gameManager()->roomsModel()->getRoomByType("farm");
    EXPECT_EQ(gameManager()->roomsModel()->getRoomByType("farm"), type);
    type->setRoomTier(3);
    auto event =
        make<EventInfo>(read<protocol::RoomEventInfoMessage>(R"(id: 4 event_name: "Blackout night" tier: 9
        event_create_time_ms: 1001000 event_start_time_ms: 1002000 event_end_time_ms: 1003000 event_remove_time_ms: 1004000)"));
    type->attachedEvents().push_back(event);
    // The event's tier applies from its preview until its removal, including after its end. The
    // times above lie a second apart, so each step of the loop moves on by one state.
    const std::vector<std::pair<std::string, std::uint32_t>> expected{{EventInfo::STATE_SCHEDULED, 3},
        {EventInfo::STATE_PREVIEW, 9}, {EventInfo::STATE_ACTIVE, 9}, {EventInfo::STATE_ENDED, 9},
        {EventInfo::STATE_REMOVED, 3}};
    pass(500);
    for (const auto& [state, tier] : expected) {
        EXPECT_EQ(event->eventState(), state);
        EXPECT_EQ(type->roomTier(), tier) << state;
        EXPECT_EQ(type->roomPattern(), protocol::Normal);
        pass(1000);
    }
    EXPECT_EQ(type->activeEventID(), -1);
}

}
