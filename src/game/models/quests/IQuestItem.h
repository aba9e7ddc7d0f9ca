// Read-only access to a quest, for building analytics events.
#pragma once
#include "game/models/quests/IQuestNotifier.h"

class CommodityItem;

class IQuestItem : public IQuestNotifier {
public:
    virtual std::int32_t id() const = 0;
    /// One of the constants in QuestType.
    virtual const std::string& type() const = 0;
    /// How much of the objective has been done, as a count: 3 after three of ten daubs.
    virtual std::int32_t getProgress() const = 0;
    /// Seconds since the quest started.
    virtual std::int32_t currentDuration() const = 0;
    /// Seconds until the quest expires; never negative.
    virtual std::int32_t currrentTimeout() const = 0;
    /// Null if the server has defined none.
    virtual const CommodityItem* reward() const = 0;
    /// The price of skipping the quest, in cash.
    virtual std::int32_t skipPrice() const = 0;
};
