/*
 * Answers questions about a reward type from one constant table with a row per type. Each lookup
 * goes through rowOf(), which falls back to a neutral row for a type that it does not know, so
 * callers need no check of their own. The returned views point into constants and stay valid.
 */
#include "game/models/slots/SlotMachineRewardType.h"

namespace {

using Type = SlotMachineRewardType;
using Win = SlotMachineWinType;

struct Row {
    std::string_view type, winType, name;
    // Fields from here on may be left out of a row: an empty texture means no symbol, and an empty
    // commodity means that nothing is paid.
    std::string_view texture = {};
    std::optional<CommodityType> commodity = {};
    std::string_view subType = {};
};

// An unknown type is celebrated simply, has no texture and pays nothing.
constexpr Row unknown{"", Win::SIMPLE, "NAME"};
// NO_WIN carries the name "CASH" but no commodity, so isCashType() is false for it.
constexpr std::array rows{
    Row{Type::FREE_SPINS, Win::BIG, "FREE SPINS!", "free_spins", CommodityType::SLOT_FREE_SPINS},
    Row{Type::SUPER_CHEST, Win::MEGA, "SUPER CHEST", "chest_super", CommodityType::CHEST, "4"},
    Row{Type::GOLD_CHEST, Win::MEGA, "GOLD CHEST", "chest_gold", CommodityType::CHEST, "1"},
    Row{Type::INSTABINGO, Win::BIG, "INSTANT BINGO", "powerup_bingo", CommodityType::POWERUP, "instabingo"},
    Row{Type::THREE_DAUBS, Win::SIMPLE, "TRIPLE DAUBS", "powerup_triple", CommodityType::POWERUP,
        "tripleDaub"},
    Row{Type::DUST, Win::SIMPLE, "DUST", "dust", CommodityType::DUST},
    Row{Type::VAULTS, Win::MEGA, "CASH", "cash_save", CommodityType::CASH},
    Row{Type::SACKS, Win::MEGA, "CASH", "cash_bag", CommodityType::CASH},
    Row{Type::CASES, Win::MEGA, "CASH", "cash_case", CommodityType::CASH},
    Row{Type::PACKS, Win::BIG, "CASH", "cash_sheaf", CommodityType::CASH},
    Row{Type::CASH_2, Win::SIMPLE, "CASH", "cash_note", CommodityType::CASH},
    Row{Type::CASH_1, Win::SIMPLE, "CASH", "cash_note", CommodityType::CASH},
    Row{Type::NO_WIN, Win::SIMPLE, "CASH"},
};

const Row& rowOf(std::string_view type)
{
    const auto found = std::ranges::find(rows, type, &Row::type);
    return found == rows.end() ? unknown : *found;
}

}

std::string_view SlotMachineRewardType::getWinType(std::string_view rewardType)
{
    return rowOf(rewardType).winType;
}

std::string_view SlotMachineRewardType::getName(std::string_view rewardType)
{
    return rowOf(rewardType).name;
}

std::string SlotMachineRewardType::getRewardTexture(std::string_view rewardType)
{
    const std::string_view texture = rowOf(rewardType).texture;
    return texture.empty() ? "" : "slots/prizes/" + std::string(texture);
}

bool SlotMachineRewardType::isCashType(std::string_view rewardType)
{
    // An empty optional never equals CASH, so types that pay nothing give false.
    return getCommodityType(rewardType) == CommodityType::CASH;
}

std::optional<CommodityType> SlotMachineRewardType::getCommodityType(std::string_view rewardType)
{
    return rowOf(rewardType).commodity;
}

std::string_view SlotMachineRewardType::getCommoditySubType(std::string_view rewardType)
{
    return rowOf(rewardType).subType;
}

double SlotMachineRewardType::getCashAnimateDuration(std::int32_t count)
{
    // The upper bounds are inclusive: 25 takes 2 seconds, 26 takes 4, 1000 takes 5 and 1001 takes
    // 10.
    return count <= 25 ? 2 : count <= 500 ? 4 : count <= 1000 ? 5 : 10;
}
