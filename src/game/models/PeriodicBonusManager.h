// The bonus, usually cash, that the player can collect in the lobby at regular intervals.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "runtime/core/Event.h"

class PeriodicBonusManager : public Object {
public:
    /// Dispatched on Game's event bus with the time when the next bonus is due.
    static constexpr EventType<std::int64_t> PERIODIC_UPDATED{"PERIODIC_UPDATED"};

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// Reads the time of the next bonus from the player's record and dispatches PERIODIC_UPDATED.
    void updateTakeTime(const protocol::PlayerMessage& player);

    /// The time when the next bonus is due, in server milliseconds.
    std::int64_t nextTakeTime() const { return nextTakeTime_; }
    void setNextTakeTime(std::int64_t time) { nextTakeTime_ = time; }
    /// Returns true if the server has configured a bonus interval.
    bool hasBonus() const { return hasBonus_; }
    /// Milliseconds between bonuses; always positive.
    std::int64_t takeInterval() const { return takeInterval_; }
    void setTakeInterval(std::int64_t interval) { takeInterval_ = std::max<std::int64_t>(interval, 1); }
    /// The contents of the bonus. The player gets all of these each time they collect it.
    const std::vector<Ref<CommodityItem>>& prizes() const { return prizes_; }

    static std::vector<Ref<CommodityItem>> parseCommodityItemMessages(
        const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& records);

private:
    bool hasBonus_ = false;
    std::int64_t nextTakeTime_ = 0;
    std::int64_t takeInterval_ = 60 * 60 * 1000;
    std::vector<Ref<CommodityItem>> prizes_;
};
