#include "game/models/PeriodicBonusManager.h"

#include "game/Game.h"
#include "game/models/economy/CommodityType.h"

void PeriodicBonusManager::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    for (const auto& bonus : staticData.periodic_data())
        if (bonus.type() == "hourly") {
            hasBonus_ = bonus.period_ms() > 0;
            setTakeInterval(std::int64_t(bonus.period_ms()));
            prizes_ = parseCommodityItemMessages(bonus.prizes());
        }
}

void PeriodicBonusManager::updateTakeTime(const protocol::PlayerMessage& player)
{
    nextTakeTime_ = std::int64_t(player.periodic_bonus_time_millis());
    Game::dispatchEvent(PERIODIC_UPDATED, nextTakeTime_);
}

std::vector<Ref<CommodityItem>> PeriodicBonusManager::parseCommodityItemMessages(
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& records)
{
    std::vector<Ref<CommodityItem>> items;
    for (const auto& record : records)
        items.push_back(make<CommodityItem>(
            getTypeByCommodityItemMessageType(record.type()), std::int32_t(record.quantity())));
    return items;
}
