// The player's power-ups and the drop tables for winning new ones.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "game/models/economy/ReservedCount.h"
#include "game/models/economy/WeightedList.h"
#include "game/models/powerups/Minigame.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/powerups/PowerupDropTable.h"
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/Resettable.h"

class PowerupPackStoreItem;

class PowerupModel : public EventDispatcher {
public:
    /// powerupCount() may have changed. Dispatched by deserializePlayerPowerups() and sendUpdate().
    static constexpr EventType<> EVENT_UPDATE{"POWERUP_UPDATE"};
    /// Debug switch: getRandomPowerup() cycles through all power-ups.
    static inline Resettable<bool> DEBUG{false};

    /// The player's commodities, as the server stores them.
    using Account = google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>;

    /// Converts a protocol::PowerupType to the power-up's name. Returns Powerup::DAUB for an unknown id.
    static std::string getPowerupByID(int id);
    /// Converts a name to its protocol::PowerupType. Returns -1 for an unknown name.
    static int getMessagePowerupTypeByID(std::string_view name);
    /// Returns how many power-ups the player earns for using `usedCount` in a round.
    static std::int32_t getEarnedPowerup(std::uint32_t usedCount);
    /// Draws `count` power-ups of a rarity with equal odds. Returns none for an unknown rarity.
    static PowerupCounts createByRarityAndCount(std::string_view rarity, std::int32_t count);

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    void deserializePlayerPowerups(const Account& account);
    /// Returns the counts in the format of the server's account.
    std::vector<protocol::CommodityItemMessage> getPowerupCommodities() const;

    const PowerupCounts& powerupCount() const { return powerupCount_; }
    std::int32_t getPowerupCount(std::string_view name) const;
    std::int32_t powerupsTotal() const { return totalOf(powerupCount_); }

    /// Returns an empty string for an unknown name.
    static std::string getRarity(std::string_view name);
    /// The power-ups of normal rarity.
    static std::span<const char* const> getCommonPowerups();
    static std::span<const char* const> getMagicPowerups();
    /// Excludes the mini-game power-up if the settings disable it.
    static std::span<const char* const> getRarePowerups();

    /// Adds power-ups, or spends them if the quantity is negative, and calls sendUpdate(). The lobby bar shows the new
    /// count at once. `source` names the cause for analytics.
    void addPowerup(const std::string& name, std::int32_t quantity, const std::string& source);
    void addPowerupFromMessage(const protocol::CommodityItemMessage& item, const std::string& source);

    // These do the same for power-ups that the player has won or bought, except that the lobby bar shows them later;
    // see reservedPowerupsCount().

    void grantPowerups(const PowerupCounts& counts, const std::string& source);
    /// Draws `quantity` power-ups from the table and grants them.
    PowerupCounts addPowerupsFromDrop(
        std::uint32_t quantity, const PowerupDropTable* table, const std::string& source);
    /// Grants the contents of a purchased pack.
    PowerupCounts addPowerupsFromPack(const PowerupPackStoreItem& pack);

    /// Dispatches EVENT_UPDATE and sends the player's power-ups to the server.
    void sendUpdate();
    /// Removes one power-up of each kind, without an update.
    void debugRemovePowerup();

    /// Returns a random power-up that the player owns, or nullopt.
    std::optional<std::string> getRandomPowerup();
    /// Draws the free spins or scratch cards that the mini-game power-up puts on a cell.
    Minigame getRandomMinigameDrop() const;

    // These return null if the server sent no such table.
    PowerupDropTable* roundEndDropTable() const { return roundEndDropTable_; }
    PowerupDropTable* tournamentEndDropTable() const { return tournamentEndDropTable_; }
    PowerupDropTable* chestDropTable() const { return chestDropTable_; }
    PowerupDropTable* collectionPageDropTable() const { return collectionPageDropTable_; }
    /// `itemID` is the dropTableItemID() of a power-up pack in the store.
    PowerupDropTable* getDropTableForItem(const std::string& itemID) const;

    /// The number of power-ups that are credited to the player but not yet shown in the lobby bar.
    std::int32_t reservedPowerupsCount() const { return reserved_->count(); }
    void setReservedPowerupsCount(std::int32_t count) { reserved_->setCount(count); }
    /// Lets the lobby bar show all power-ups, after `delay` seconds.
    void cleanReservedPowerupsCount(double delay = 0) { reserved_->clean(delay); }

private:
    PowerupCounts powerupCount_;
    Ref<ReservedCount> reserved_ = make<ReservedCount>();
    Ref<PowerupDropTable> roundEndDropTable_, tournamentEndDropTable_, chestDropTable_,
        collectionPageDropTable_;
    std::map<std::string, Ref<PowerupDropTable>> storeDropTable_; // by dropTableItemID() of the packs
    WeightedList<Minigame> minigameDropTable_;
    std::size_t debugIndex_ = 0;
};
