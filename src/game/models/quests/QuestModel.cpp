#include "game/models/quests/QuestModel.h"

void QuestModel::cashCollected(std::int32_t quantity, const std::string& source)
{
    for (const auto& quest : std::vector(activeQuests_))
        quest->cashCollected(quantity, source);
}

void QuestModel::chestOpened(std::int32_t type, const std::vector<ChestPrize>& prizes)
{
    for (const auto& quest : std::vector(activeQuests_))
        quest->chestOpened(type == protocol::PREMIUM ? protocol::SUPER : type, prizes);
}

void QuestModel::cardCollected(ICardData* card)
{
    for (const auto& quest : std::vector(activeQuests_))
        quest->cardCollected(card);
}

void QuestModel::scoreEarned(std::int32_t score, StakeData* stakeData)
{
    for (const auto& quest : std::vector(activeQuests_))
        quest->scoreEarned(score, stakeData);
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
