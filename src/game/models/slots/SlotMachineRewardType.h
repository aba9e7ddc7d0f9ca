// The winning combinations of the slot machine, by the names that the server's tables use.
#pragma once
#include "game/models/economy/CommodityType.h"
#include "game/models/slots/SlotMachineWinType.h"

struct SlotMachineRewardType {
    static constexpr const char* FREE_SPINS = "free_spins";
    static constexpr const char* SUPER_CHEST = "super_chest";
    static constexpr const char* GOLD_CHEST = "gold_chest";
    static constexpr const char* INSTABINGO = "instabingo"; // a power-up
    static constexpr const char* THREE_DAUBS = "three_daubs"; // a power-up
    static constexpr const char* DUST = "dust";
    // Cash prizes, largest first, named after the symbols: vaults, sacks, cases and packs of money, and notes.
    // The reels never show exactly two notes.
    static constexpr const char* VAULTS = "vaults";
    static constexpr const char* SACKS = "sacks";
    static constexpr const char* CASES = "cases";
    static constexpr const char* PACKS = "packs";
    static constexpr const char* CASH_2 = "cash2"; // the note symbol on all three reels
    static constexpr const char* CASH_1 = "cash1"; // the note symbol on only one reel
    static constexpr const char* NO_WIN = "no_win";

    /// The order in which rewards are listed in the summary of a series of free spins. All cash counts as
    /// CASH_1.
    static constexpr std::array<std::string_view, 6> sortedTotalStringTypes{
        CASH_1, DUST, SUPER_CHEST, GOLD_CHEST, INSTABINGO, THREE_DAUBS};

    /// Returns how the win is celebrated: one of the constants in SlotMachineWinType.
    static std::string_view getWinType(std::string_view rewardType);
    /// Returns the reward's name as shown to the player.
    static std::string_view getName(std::string_view rewardType);
    /// Returns the name of the symbol's texture, or an empty text if the type has no symbol. The texture is
    /// in the scratch-card atlas, which the slot machine shares.
    static std::string getRewardTexture(std::string_view rewardType);
    static bool isCashType(std::string_view rewardType);

    /// Returns what the combination pays, or nothing if it pays nothing.
    static std::optional<CommodityType> getCommodityType(std::string_view rewardType);
    /// Returns which chest or power-up the combination pays (see CommodityItem::subType), otherwise an empty text.
    static std::string_view getCommoditySubType(std::string_view rewardType);

    /// Returns the seconds over which a won amount of cash is counted up.
    static double getCashAnimateDuration(std::int32_t count);
};
