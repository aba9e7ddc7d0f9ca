#include "game/models/game/GameData.h"

#include "runtime/core/numbers.h"

namespace {

/// Clears the repeated fields, such as the levels. GameData reads only the other fields later.
void clearTables(protocol::StaticDataMessage& staticData)
{
    const auto* fields = staticData.GetDescriptor();
    for (int i = 0; i < fields->field_count(); ++i)
        if (fields->field(i)->is_repeated())
            staticData.GetReflection()->ClearField(&staticData, fields->field(i));
}

double byRarity(int rarity, double normal, double magic, double rare)
{
    const double gain = rarity == protocol::NORMAL ? normal
        : rarity == protocol::MAGIC                ? magic
        : rarity == protocol::RARE                 ? rare
                                                   : 0;
    return std::isnan(gain) ? 0 : gain;
}

}

void GameData::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    staticData_ = staticData;
    clearTables(staticData_);
    if (staticData.has_free_score_cell_score_min())
        cardValues_.freeScoreCellScoreMin = staticData.free_score_cell_score_min();
    if (staticData.has_free_score_cell_score_max())
        cardValues_.freeScoreCellScoreMax = staticData.free_score_cell_score_max();

    playerLevels_ = {staticData.levels().begin(), staticData.levels().end()};
    stakes_.clear();
    for (const auto& record : staticData.stakes())
        stakes_.push_back(make<StakeData>(record));
    std::ranges::stable_sort(stakes_, {}, [](const Ref<StakeData>& stake) { return stake->multiplier; });
}

std::uint32_t GameData::getLevelForXp(std::uint32_t xp) const
{
    if (playerLevels_.empty())
        return 0;
    const auto above =
        std::ranges::find_if(playerLevels_, [xp](const XPLevel& row) { return row.xpCount > xp; });
    return std::uint32_t(above == playerLevels_.begin() ? above->level : std::prev(above)->level);
}

double GameData::getRatioForXp(double xp) const
{
    const std::uint32_t level = getLevelForXp(toUint32(xp));
    if (std::int64_t(level) >= maxLevel())
        return 1;
    const double from = double(getXpCountForLevel(level)), to = double(getXpCountForLevel(level + 1));
    return (xp - from) / (to - from);
}

const XPLevel& GameData::getLevelData(std::uint32_t level) const
{
    static const XPLevel first = [] {
        XPLevel row;
        row.level = 1;
        return row;
    }();
    if (playerLevels_.empty())
        return first;
    return level < playerLevels_.size() ? playerLevels_[level ? level - 1 : 0] : playerLevels_.back();
}

std::int32_t GameData::maxLevel() const
{
    std::int32_t highest = 0;
    for (const XPLevel& row : playerLevels_)
        highest = std::max(highest, row.level);
    return highest;
}

std::uint64_t GameData::maxXp() const
{
    std::uint64_t highest = 0;
    for (const XPLevel& row : playerLevels_)
        highest = std::max(highest, row.xpCount);
    return highest;
}

StakeData* GameData::getStakeDataFor(std::int32_t multiplier) const
{
    const auto found =
        std::ranges::find(stakes_, multiplier, [](const Ref<StakeData>& stake) { return stake->multiplier; });
    return found == stakes_.end() ? getDefaultStake() : found->get();
}

StakeData* GameData::getDefaultStake() const
{
    return stakes_.empty() ? baseStake_ : stakes_.front();
}

std::optional<DaubStreakData> GameData::getDataByDaubStreak(int streak)
{
    switch (streak) {
    case 0:
    case 1:
        return {};
    case 2:
        return DaubStreakData{"CellDaubFlyUpXP", 10, -32};
    case 5:
        return DaubStreakData{"CellDaubFlyUpXP_X2", 50, -32};
    case 10:
        return DaubStreakData{"Streak10x", 50, -36};
    default:
        return DaubStreakData{"CellDaubFlyUpXP", 0, -32};
    }
}

double GameData::getCollectionDustGain(int rarity) const
{
    const auto& rates = staticData_.currencyconverter();
    return byRarity(rarity, rates.dust_gain_collection_normal(), rates.dust_gain_collection_magic(),
        rates.dust_gain_collection_rare());
}

double GameData::getCustomizerDustGain(int rarity) const
{
    const auto& rates = staticData_.currencyconverter();
    return byRarity(rarity, rates.dust_gain_customizer_normal(), rates.dust_gain_customizer_magic(),
        rates.dust_gain_customizer_rare());
}

double GameData::dustCostChestConversion() const
{
    const double cost = staticData_.currencyconverter().dust_cost_chest_conversion();
    return std::isnan(cost) ? 0 : cost;
}
