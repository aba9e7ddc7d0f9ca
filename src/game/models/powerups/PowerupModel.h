// The player's power-ups, and the tables by which he wins new ones.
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
    static constexpr EventType<> EVENT_UPDATE{"POWERUP_UPDATE"};
    /// getRandomPowerup() gives one after the other.
    static inline Resettable<bool> DEBUG{false};

    using Account = google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>;

    /// A number that the game does not know is a daub.
    static std::string getPowerupByID(int id);
    /// -1 for a name that there is not.
    static int getMessagePowerupTypeByID(std::string_view name);
    /// What a player gets at the end of a round in which he has used so many.
    static std::int32_t getEarnedPowerup(std::uint32_t usedCount);
    /// So many of a rarity, all of its power-ups as likely; none for a rarity that there is not.
    static PowerupCounts createByRarityAndCount(std::string_view rarity, std::int32_t count);

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    void deserializePlayerPowerups(const Account& account);
    /// As the server keeps them.
    std::vector<protocol::CommodityItemMessage> getPowerupCommodities() const;

    const PowerupCounts& powerupCount() const { return powerupCount_; }
    std::int32_t getPowerupCount(std::string_view name) const;
    std::int32_t powerupsTotal() const { return totalOf(powerupCount_); }

    /// Empty for a name that there is not.
    static std::string getRarity(std::string_view name);
    static std::span<const char* const> getCommonPowerups();
    static std::span<const char* const> getMagicPowerups();
    /// Without minigames when the settings switch them off.
    static std::span<const char* const> getRarePowerups();

    /// A negative quantity is spent. `source` tells statistics why.
    void addPowerup(const std::string& name, std::int32_t quantity, const std::string& source);
    void addPowerupFromMessage(const protocol::CommodityItemMessage& item, const std::string& source);

    // The player has won or bought them. The lobby's bar shows them later.

    void grantPowerups(const PowerupCounts& counts, const std::string& source);
    PowerupCounts addPowerupsFromDrop(
        std::uint32_t quantity, const PowerupDropTable* table, const std::string& source);
    /// A pack that the player has paid for.
    PowerupCounts addPowerupsFromPack(const PowerupPackStoreItem& pack);

    void sendUpdate();
    void debugRemovePowerup();

    /// One of the player's own; none when he has none.
    std::optional<std::string> getRandomPowerup();
    Minigame getRandomMinigameDrop() const;

    // None when the server sends no such table
    PowerupDropTable* roundEndDropTable() const { return roundEndDropTable_; }
    PowerupDropTable* tournamentEndDropTable() const { return tournamentEndDropTable_; }
    PowerupDropTable* chestDropTable() const { return chestDropTable_; }
    PowerupDropTable* collectionPageDropTable() const { return collectionPageDropTable_; }
    PowerupDropTable* getDropTableForItem(const std::string& itemID) const;

    /// Granted, and not yet shown by the lobby's bar.
    std::int32_t reservedPowerupsCount() const { return reserved_->count(); }
    void setReservedPowerupsCount(std::int32_t count) { reserved_->setCount(count); }
    void cleanReservedPowerupsCount(double delay = 0) { reserved_->clean(delay); }

private:
    PowerupCounts powerupCount_;
    Ref<ReservedCount> reserved_ = make<ReservedCount>();
    Ref<PowerupDropTable> roundEndDropTable_, tournamentEndDropTable_, chestDropTable_,
        collectionPageDropTable_;
    std::map<std::string, Ref<PowerupDropTable>> storeDropTable_; // by the ids that packs name
    WeightedList<Minigame> minigameDropTable_;
    std::size_t debugIndex_ = 0;
};
