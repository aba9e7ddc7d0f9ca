/*
 * Keeps the client's copy of the joined room. Server messages overwrite its round state, the stake
 * falls back to a default until one is chosen, and a frame timer estimates how many balls have
 * been called. The count begins at zero in startBallsTimer() or partway in
 * initBallsTimerFromJoinOk(), and countBall() advances it until the threshold or stopBallsTimer()
 * ends it. One shared reference holds the current room.
 */
#include "game/models/room/Room.h"

#include "game/GameManager.h"
#include "game/models/game/GameData.h"
#include "game/net/TimeService.h"

namespace {

struct Joined : Object {
    Ref<Room> room;
};

}

const Ref<Room>& Room::current()
{
    return shared<Joined>()->room;
}

void Room::setCurrent(Room* room)
{
    // A room that is left must stop its timer, or it would go on counting and dispatching while
    // something else still refers to it. Setting the same room again leaves the timer running.
    Ref<Room>& joined = shared<Joined>()->room;
    if (joined && joined != room)
        joined->stopBallsTimer();
    joined = room;
}

Room::Room(const protocol::RoomMessage& message)
{
    updateFromRoomMessage(message);
}

void Room::updateFromRoomMessage(const protocol::RoomMessage& message)
{
    isRoundRunning_ = message.is_round_running();
    playersCount_ = message.players_count();
    roundCardsCount_ = message.cards_count();
    bingosLeft_ = message.bingos_left();
    acceptNewPlayers_ = message.accept_new_players();
    hasRoundStartsIn_ = message.has_round_starts_in();
    roundStartsIn_ = message.round_starts_in();
    lastUpdatedTimestamp_ = TimeService::serverTimeMs();
    estimatedRoundEnd_ = std::int64_t(message.round_end_time());
    roundStartTime_ = std::int64_t(message.round_start_time());
    // Fields omitted from the message fall back to their protobuf defaults above, but a missing id
    // keeps the previous one.
    if (message.has_round_id())
        roundID_ = std::to_string(message.round_id());
}

StakeData* Room::stakeData() const
{
    return stakeData_ ? stakeData_.get() : gameManager()->gameData()->getDefaultStake();
}

void Room::setStakeData(StakeData* stake)
{
    // Compares with the effective stake, so picking the default while none is set stores and
    // dispatches nothing.
    if (stake == stakeData())
        return;
    stakeData_ = stake;
    dispatchEvent(CHANGE);
}

void Room::resetStake()
{
    setStakeData(gameManager()->gameData()->getDefaultStake());
}

double Room::getPointsBonusForCurrentCards() const
{
    return stakeData()->getPointsBonusForCardNum(cardsPlayed_);
}

std::optional<DaubStreakData> Room::daubStreakData() const
{
    return GameData::getDataByDaubStreak(daubStreak_);
}

void Room::startBallsTimer()
{
    const GameData* gameData = gameManager()->gameData();
    if (gameData->ballInterval() > 0)
        countBallsFrom(0, TimeService::serverTimeMs() + gameData->firstBallInterval());
}

void Room::initBallsTimerFromJoinOk(std::int64_t roundStartTime)
{
    if (roundStartTime <= 0)
        return;
    const GameData* gameData = gameManager()->gameData();
    const std::int64_t first = gameData->firstBallInterval();
    const std::int64_t interval = gameData->ballInterval();
    const std::int64_t now = TimeService::serverTimeMs();
    const std::int64_t elapsed = std::max<std::int64_t>(now - roundStartTime, 0);
    // An interval of 0 would divide by zero below. Past the last ball there is nothing left to
    // count: with 5000, 4000 and a threshold of 30, that is after 125000 ms.
    if (interval <= 0 || elapsed > first + gameData->ballThreshold() * interval)
        return;
    const std::int64_t sinceFirst = elapsed - first;
    const std::int64_t count = std::max<std::int64_t>(sinceFirst, 0) / interval;
    // With a first interval of 5000, an interval of 4000 and 20000 elapsed, sinceFirst is 15000,
    // count is 3 and the next ball is due in 4 * 4000 - 15000 = 1000 ms.
    countBallsFrom(std::int32_t(count), now + (count + 1) * interval - sinceFirst);
}

void Room::stopBallsTimer()
{
    animationClock.cancel(ballsTimer_);
    nextBallTime_ = 0;
    currentRoundBallsCount_ = -1;
}

void Room::countBallsFrom(std::int32_t count, std::int64_t nextBallTime)
{
    currentRoundBallsCount_ = count;
    nextBallTime_ = nextBallTime;
    ballsTimer_ = animationClock.everyFrame({this, &Room::countBall});
}

void Room::countBall()
{
    const std::int64_t now = TimeService::serverTimeMs();
    if (now < nextBallTime_)
        return;
    const GameData* gameData = gameManager()->gameData();
    nextBallTime_ = now + gameData->ballInterval();
    // Stopping resets the count to -1 before the event goes out, so at the threshold listeners
    // read -1.
    if (++currentRoundBallsCount_ >= gameData->ballThreshold())
        stopBallsTimer();
    dispatchEvent(EVENT_ROUND_STATE_UPDATE);
}
