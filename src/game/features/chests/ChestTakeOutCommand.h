// Opens a chest: all that is in it is the player's.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/chests/ChestData.h"
#include "game/models/economy/Price.h"

class ChestTakeOutCommand : public CommandBase {
public:
    // Where a chest comes from, for statistics
    static constexpr const char* TIMED_SLOT = "timedSlot";
    static constexpr const char* RUSHED_SLOT = "rushedSlot";
    static constexpr const char* BOUGHT_CHEST = "boughtChest";
    static constexpr const char* FREE_PREMIUM_CHEST = "freePremiumChest";
    static constexpr const char* FIRST_PAYMENT_OFFER_CHEST = "firstPaymentOfferChest";
    static constexpr const char* DUST_CONVERSION = "dustConversion";
    static constexpr const char* DEBUG = "debug";
    static constexpr const char* UNKNOWN = "unknown";

    /// Works on a copy of the chest. The price is what the player has paid, if anything.
    explicit ChestTakeOutCommand(
        const ChestData* chest, std::string chestSource = UNKNOWN, std::optional<Price> chestPrice = {})
        : chest_(chest->clone()), chestSource_(std::move(chestSource)), chestPrice_(std::move(chestPrice))
    {
    }

protected:
    void startExecution() override;

private:
    void give(const protocol::CommodityItemMessage& cash);
    void give(const ChestPowerupPack& pack);
    void give(const Ref<CollectionItem>& prize);
    void give(const Ref<CustomizerItemBase>& prize);

    Ref<ChestData> chest_;
    std::string chestSource_;
    std::optional<Price> chestPrice_;
    std::string source_; // of what is in it
};
