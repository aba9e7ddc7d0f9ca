// One possible outcome of a spin, read from a row of the slot machine's tables. If the tables yield no outcome for a
// spin, the client creates a reward of type NO_WIN.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "game/models/slots/SlotMachineRewardType.h"

struct SlotMachineReward : Object {
    explicit SlotMachineReward(std::string rewardType = "") : rewardType(std::move(rewardType)) { }

    static Ref<SlotMachineReward> create(
        std::string rewardType, Ref<CommodityItem> commodityItem = nullptr, std::int32_t weight = 0);
    /// Reads a table row. Does not set `commodityItem`; SlotsModel does, since it has the reward quantities.
    void parse(const protocol::SlotMachineStatic& row);

    /// Whether the reels have a symbol of this type.
    bool placeOnReel() const;
    /// Whether the reward is cash.
    bool isCashReward() const { return SlotMachineRewardType::isCashType(rewardType); }
    bool isWin() const { return rewardType != SlotMachineRewardType::NO_WIN && commodityItem; }

    std::int32_t id = 0;
    std::int32_t stake = 0; // the price of the spins to which the row applies, in cash
    std::int32_t weight = 0; // the relative probability
    std::string spinType; // one of SpinType: how the spin is paid for
    std::string rewardType; // one of SlotMachineRewardType
    Ref<CommodityItem> commodityItem; // null if it pays nothing
};
