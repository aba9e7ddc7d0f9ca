/*
 * Builds rewards from given values or from a table row, and tells which of them have a symbol.
 */
#include "game/models/slots/SlotMachineReward.h"

Ref<SlotMachineReward> SlotMachineReward::create(
    std::string rewardType, Ref<CommodityItem> commodityItem, std::int32_t weight)
{
    auto reward = make<SlotMachineReward>(std::move(rewardType));
    reward->commodityItem = std::move(commodityItem);
    reward->weight = weight;
    return reward;
}

void SlotMachineReward::parse(const protocol::SlotMachineStatic& row)
{
    id = row.id();
    stake = row.stake();
    weight = row.weight();
    spinType = row.type();
    rewardType = row.winningcombo();
}

bool SlotMachineReward::placeOnReel() const
{
    // A CASH_1 win has no symbol of its own; SlotsModel::getRewardTypes() shows it as a single
    // CASH_2 note.
    return rewardType != SlotMachineRewardType::CASH_1 && rewardType != SlotMachineRewardType::NO_WIN;
}
