/*
 * Keeps the player's power-up counts and turns drop tables into new power-ups. Static data fills
 * the tables and the account fills the counts; draws then collect their results in a
 * PowerupCounts, which grantPowerups() credits through addPowerup(). That method changes the
 * count, notifies listeners, updates the server and reports to analytics. Granted power-ups are
 * also added to the reserved count, which the next account load resets. Load the static data
 * before drawing, because until then the table getters return null and mini-game drops fall back
 * to a default.
 */
#include "game/models/powerups/PowerupModel.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/core/Settings.h"
#include "game/logging/sosTrace.h"
#include "game/models/economy/drawCount.h"
#include "game/net/ConnectionManager.h"
#include "game/platform/PlatformServices.h"
#include "game/store/items/PowerupPackStoreItem.h"
#include "runtime/core/addCounts.h"
#include "runtime/core/stackTrace.h"

namespace {

/// Indexed by the protocol's power-up type.
constexpr std::array powerupNames{Powerup::X2, Powerup::DAUB, Powerup::DOUBLE_DAUB, Powerup::TRIPLE_DAUB,
    Powerup::CASH, Powerup::XP, Powerup::INSTABINGO, Powerup::MINIGAME, Powerup::SCORE};

constexpr std::array commonPowerups{Powerup::DAUB, Powerup::XP, Powerup::CASH};
constexpr std::array magicPowerups{Powerup::DOUBLE_DAUB, Powerup::SCORE, Powerup::X2};
// MINIGAME must stay last, because getRarePowerups() hides it by cutting off the final element.
constexpr std::array rarePowerups{Powerup::TRIPLE_DAUB, Powerup::INSTABINGO, Powerup::MINIGAME};

// Adds to `counts` instead of replacing it, so a pack can collect several lists in one result.
// Each draw is independent, so the same power-up can come up repeatedly.
void draw(PowerupCounts& counts, std::uint32_t quantity, const WeightedPowerupDropList& list)
{
    for (std::uint32_t left = drawCount(quantity); left > 0; --left)
        ++counts[list.getRandomDrop()];
}

bool contains(std::span<const char* const> names, std::string_view name)
{
    return std::ranges::find(names, name) != names.end();
}

}

std::string PowerupModel::getPowerupByID(int id)
{
    if (id >= 0 && id < int(powerupNames.size()))
        return powerupNames[std::size_t(id)];
    // Account items and drop weights with an unknown id thus count as DAUB instead of being
    // skipped.
    sosTrace("Could not find powerup type for id " + std::to_string(id), SOSLog::ERROR);
    return Powerup::DAUB;
}

// The inverse of getPowerupByID() for known names. The position in powerupNames is the protocol
// value, so reordering that array would change what is sent to the server.
int PowerupModel::getMessagePowerupTypeByID(std::string_view name)
{
    const auto found = std::ranges::find(powerupNames, name);
    return found == powerupNames.end() ? -1 : int(found - powerupNames.begin());
}

std::int32_t PowerupModel::getEarnedPowerup(std::uint32_t usedCount)
{
    // The root is cut to a whole number: 3 used power-ups earn 1, 6 earn 2 and 11 earn 3. The test
    // for less than 2 comes first because the unsigned subtraction would wrap around to a huge
    // number.
    return usedCount < 2 ? 0 : std::int32_t(std::sqrt(usedCount - 2));
}

PowerupCounts PowerupModel::createByRarityAndCount(std::string_view rarity, std::int32_t count)
{
    const auto names = rarity == Powerup::RARITY_NORMAL ? getCommonPowerups()
        : rarity == Powerup::RARITY_MAGIC               ? getMagicPowerups()
        : rarity == Powerup::RARITY_RARE                ? getRarePowerups()
                                                        : std::span<const char* const>();
    PowerupCounts counts;
    // An unknown rarity leaves the span empty, and there would be no element to index.
    if (!names.empty())
        for (std::uint32_t left = drawCount(count); left > 0; --left)
            ++counts[names[std::size_t(randomIndex(names.size()))]];
    return counts;
}

std::string PowerupModel::getRarity(std::string_view name)
{
    // This searches the full arrays, so MINIGAME counts as rare even while the settings disable
    // it.
    return contains(commonPowerups, name) ? Powerup::RARITY_NORMAL
        : contains(magicPowerups, name)   ? Powerup::RARITY_MAGIC
        : contains(rarePowerups, name)    ? Powerup::RARITY_RARE
                                          : "";
}

std::span<const char* const> PowerupModel::getCommonPowerups()
{
    return commonPowerups;
}

std::span<const char* const> PowerupModel::getMagicPowerups()
{
    return magicPowerups;
}

std::span<const char* const> PowerupModel::getRarePowerups()
{
    const std::span all(rarePowerups);
    return Settings::instance()->minigamePowerupsEnabled() ? all : all.first(all.size() - 1);
}

void PowerupModel::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    const auto table = [](const protocol::PowerupDropDataMessage& record) {
        return make<PowerupDropTable>(record);
    };
    // Cleared first, so that a table absent from the new data doesn't survive from an earlier
    // load.
    roundEndDropTable_ = tournamentEndDropTable_ = chestDropTable_ = collectionPageDropTable_ = nullptr;
    // If the field is absent, protobuf returns a default message here. The checks further down can
    // then read `drops` without a test of their own: it has no collection page table and no
    // stores.
    const protocol::PowerupDropTableMessage& drops = staticData.powerup_drop();
    if (staticData.has_powerup_drop()) {
        roundEndDropTable_ = table(drops.round_powerup_drop());
        tournamentEndDropTable_ = table(drops.tournament_powerup_drop());
        chestDropTable_ = table(drops.chest_powerup_drop());
    }
    if (drops.has_collection_page_powerup_drop())
        collectionPageDropTable_ = table(drops.collection_page_powerup_drop());

    for (const auto& store : drops.shop_powerup_drop())
        if (store.platform() == PlatformServices::platform()) {
            storeDropTable_.clear();
            for (const auto& pack : store.shop_powerup_drops())
                storeDropTable_[pack.item_id()] = table(pack.powerup_drop_table());
        }

    // Starts from an empty table, since the rows below are appended and a second load would
    // otherwise add them twice. A row whose entry can't be parsed still takes part, as the default
    // Minigame with the row's weight.
    minigameDropTable_ = {};
    for (const auto& row : staticData.genericdropdata())
        if (row.type() == "minigameDrop")
            minigameDropTable_.addWeightedItem(Minigame::minigameFromWeightTable(row.entry()), row.weight());
}

void PowerupModel::deserializePlayerPowerups(const Account& account)
{
    powerupCount_.clear();
    setReservedPowerupsCount(0); // no reward is waiting to be shown any more
    // Quantities are summed because several items can map to one name, for instance an unknown id
    // and a real DAUB item.
    for (const auto& item : account)
        if (item.type() == protocol::POWERUP)
            powerupCount_[getPowerupByID(item.powerup_type())] += std::int32_t(item.quantity());
    // Dispatches the event directly, because sendUpdate() would also send the server a player
    // update.
    dispatchEvent(EVENT_UPDATE);
}

std::vector<protocol::CommodityItemMessage> PowerupModel::getPowerupCommodities() const
{
    std::vector<protocol::CommodityItemMessage> commodities;
    // Names without a protocol id can't be expressed in a message and are left out. Counts must be
    // positive, as the cast below would turn -1 into 4294967295.
    for (const auto& [name, count] : powerupCount_)
        if (const int id = getMessagePowerupTypeByID(name); id >= 0 && count > 0) {
            auto& item = commodities.emplace_back();
            item.set_type(protocol::POWERUP);
            item.set_powerup_type(id);
            item.set_quantity(std::uint32_t(count));
        }
    return commodities;
}

std::int32_t PowerupModel::getPowerupCount(std::string_view name) const
{
    // Uses find() because operator[] would insert an entry, which a const method can't do.
    const auto found = powerupCount_.find(name);
    return found == powerupCount_.end() ? 0 : found->second;
}

void PowerupModel::addPowerup(const std::string& name, std::int32_t quantity, const std::string& source)
{
    // Creates the entry with a count of 0 if the player never had this power-up. The count is
    // changed before sendUpdate(), so listeners already read the new value.
    std::int32_t& count = powerupCount_[name];
    count = addCounts(count, quantity);
    sendUpdate();
    gameManager()->analyticsManager()->sendCommodityAddedEvent(
        CommodityType::POWERUP, quantity, source, name);
}

void PowerupModel::addPowerupFromMessage(
    const protocol::CommodityItemMessage& item, const std::string& source)
{
    if (item.type() == protocol::POWERUP)
        addPowerup(getPowerupByID(item.powerup_type()), std::int32_t(item.quantity()), source);
}

void PowerupModel::grantPowerups(const PowerupCounts& counts, const std::string& source)
{
    // Each kind is a separate addPowerup() call, so a grant of three kinds dispatches three events
    // and sends three player updates.
    for (const auto& [name, count] : counts)
        addPowerup(name, count, source);
    reserved_->add(totalOf(counts));
}

PowerupCounts PowerupModel::addPowerupsFromDrop(
    std::uint32_t quantity, const PowerupDropTable* table, const std::string& source)
{
    PowerupCounts counts;
    if (!table) {
        sosTrace("No drop table specified for drop!", stackTrace(), SOSLog::ERROR);
        return counts;
    }
    // Draws from the table's combined list, so the weights alone decide the mix of rarities.
    draw(counts, quantity, *table);
    grantPowerups(counts, source);
    return counts;
}

PowerupCounts PowerupModel::addPowerupsFromPack(const PowerupPackStoreItem& pack)
{
    const auto& [normal, magic, rare] = pack.quantities();
    PowerupCounts counts;
    // The table is looked up by dropTableItemID(), while analytics below gets itemId().
    if (const PowerupDropTable* table = getDropTableForItem(pack.dropTableItemID())) {
        draw(counts, normal, table->normalDrop());
        draw(counts, magic, table->magicDrop());
        // A large enough pack contains one of each rare power-up.
        const auto& rareWeights = table->rareDrop().weights();
        // With three rare entries, a pack of 5 rare power-ups gives one of each and 2 random ones,
        // while a pack of 2 gives only random ones.
        const bool hasEach = rare >= rareWeights.size();
        if (hasEach)
            for (const auto& powerup : rareWeights)
                ++counts[powerup.type];
        // The guaranteed ones are subtracted only if hasEach holds, so the difference can't drop
        // below zero and the rare total stays as promised.
        draw(counts, hasEach ? rare - std::uint32_t(rareWeights.size()) : rare, table->rareDrop());
    } else {
        // The player has paid, so grant the promised quantities even without a table.
        for (const auto& [rarity, quantity] : {std::pair(Powerup::RARITY_NORMAL, normal),
                 {Powerup::RARITY_MAGIC, magic}, {Powerup::RARITY_RARE, rare}})
            for (const auto& [name, count] : createByRarityAndCount(rarity, std::int32_t(quantity)))
                counts[name] += count;
    }
    grantPowerups(counts, "storeItem:" + pack.itemId());
    return counts;
}

void PowerupModel::sendUpdate()
{
    dispatchEvent(EVENT_UPDATE);
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
}

void PowerupModel::debugRemovePowerup()
{
    for (auto& [name, count] : powerupCount_)
        if (count > 0)
            --count;
}

std::optional<std::string> PowerupModel::getRandomPowerup()
{
    // Cycles through the whole list whether or not the player owns the power-up. The modulo wraps
    // the index back to the first.
    if (DEBUG)
        return Powerup::allPowerUps[debugIndex_++ % Powerup::allPowerUps.size()];
    // The weight is the number owned: with 3 "daub" and 1 "x2", the weights are 3 and 1. The pick
    // isn't spent here; the counts stay as they are.
    WeightedList<std::string> owned;
    for (const auto& [name, count] : powerupCount_)
        if (count > 0)
            owned.addWeightedItem(name, count);
    return owned.weights().empty() ? std::nullopt : owned.getRandomDrop();
}

Minigame PowerupModel::getRandomMinigameDrop() const
{
    const Minigame drop = minigameDropTable_.getRandomDrop().value_or(Minigame());
    // An empty table and a drawn quantity below 1 both end as the default of one SPIN_5 spin, so
    // the cell always holds a prize.
    return drop.quantity < 1 ? Minigame() : drop;
}

PowerupDropTable* PowerupModel::getDropTableForItem(const std::string& itemID) const
{
    const auto found = storeDropTable_.find(itemID);
    if (found != storeDropTable_.end())
        return found->second;
    // Callers must handle the null: addPowerupsFromPack() then draws with equal odds within each
    // rarity.
    sosTrace("No drop table found for store item with itemID " + itemID, SOSLog::ERROR);
    return nullptr;
}
