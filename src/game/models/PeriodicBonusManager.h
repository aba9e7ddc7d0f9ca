// The cash that the lobby gives away again and again.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "runtime/core/Event.h"

class PeriodicBonusManager : public Object {
public:
    /// On Game's bus, with the time at which the bonus can next be taken
    static constexpr EventType<std::int64_t> PERIODIC_UPDATED{"PERIODIC_UPDATED"};

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    void updateTakeTime(const protocol::PlayerMessage& player);

    /// When it can next be taken, in milliseconds of the server's time.
    std::int64_t nextTakeTime() const { return nextTakeTime_; }
    void setNextTakeTime(std::int64_t time) { nextTakeTime_ = time; }
    /// Whether there is a bonus at all: the server says how often.
    bool hasBonus() const { return hasBonus_; }
    /// Milliseconds from one bonus to the next; always above 0.
    std::int64_t takeInterval() const { return takeInterval_; }
    void setTakeInterval(std::int64_t interval) { takeInterval_ = std::max<std::int64_t>(interval, 1); }
    const std::vector<Ref<CommodityItem>>& prizes() const { return prizes_; }

    static std::vector<Ref<CommodityItem>> parseCommodityItemMessages(
        const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& records);

private:
    bool hasBonus_ = false;
    std::int64_t nextTakeTime_ = 0;
    std::int64_t takeInterval_ = 60 * 60 * 1000;
    std::vector<Ref<CommodityItem>> prizes_;
};
