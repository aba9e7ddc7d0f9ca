#include "game/models/quests/QuestModel.h"

void QuestModel::cashCollected(std::int32_t quantity, const std::string& source)
{
    tell(&IQuestNotifier::cashCollected, quantity, source);
}

void QuestModel::chestOpened(std::int32_t type, const std::vector<ChestPrize>& prizes)
{
    tell(&IQuestNotifier::chestOpened, type == protocol::PREMIUM ? protocol::SUPER : type, prizes);
}

void QuestModel::cardCollected(ICardData* card)
{
    tell(&IQuestNotifier::cardCollected, card);
}

void QuestModel::scoreEarned(std::int32_t score, StakeData* stakeData)
{
    tell(&IQuestNotifier::scoreEarned, score, stakeData);
}

void QuestModel::roundStart(std::int32_t numCards, StakeData* stakeData)
{
    tell(&IQuestNotifier::roundStart, numCards, stakeData);
}

void QuestModel::roundEnd(std::int32_t numCards, StakeData* stakeData)
{
    tell(&IQuestNotifier::roundEnd, numCards, stakeData);
}

void QuestModel::daubRegistered(std::uint32_t number)
{
    tell(&IQuestNotifier::daubRegistered, number);
}

void QuestModel::powerupUsed(const std::string& powerup)
{
    tell(&IQuestNotifier::powerupUsed, powerup);
}

void QuestModel::powerupClaimedFromCard(const std::string& powerup)
{
    tell(&IQuestNotifier::powerupClaimedFromCard, powerup);
}

void QuestModel::bingoClaimed(bool x2Active, std::uint32_t placeInRound,
    const std::vector<std::string>& bingoPatterns, StakeData* stakeData)
{
    tell(&IQuestNotifier::bingoClaimed, x2Active, placeInRound, bingoPatterns, stakeData);
}

void QuestModel::cleanReservedProgress(double delay)
{
    if (reservedProgress_ == 0)
        return;
    animationClock.cancel(cleanReservedProgressId_);
    if (delay > 0) {
        cleanReservedProgressId_ =
            animationClock.delayedCall(delay, {this, [this] { cleanReservedProgress(); }});
        return;
    }
    const std::int32_t progress = std::exchange(reservedProgress_, 0);
    dispatchEvent(CLEAN_RESERVED_PROGRESS, std::clamp(progress, 3, 10));
}
