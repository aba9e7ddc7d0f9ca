#include "game/models/game/GameData.h"

#include "game/models/ModelTest.h"

namespace {

protocol::StaticDataMessage tables()
{
    return read<protocol::StaticDataMessage>(R"(
        levels { xp_level: 1 xp_count: 0 }
        levels { xp_level: 2 xp_count: 100 }
        levels {
            xp_level: 3 xp_count: 250
            rewards { type: 0 quantity: 5 } rewards { type: 3 quantity: 1 }
            rewards { type: 0 quantity: 7 } rewards { type: 3 quantity: 2 }
        }
        stakes { multiplier: 5 pointsBonus: "2" }
        stakes { multiplier: 1 pointsBonus: "1, 1.1,1.2x,1.3" }
        stakes { multiplier: 2 pointsBonus: "" }
        currencyConverter { dust_gain_collection_magic: 8 })");
}

TEST(GameDataTest, xpMapsToLevels)
{
    auto data = make<GameData>();
    EXPECT_EQ(data->getLevelForXp(500), 0U);
    EXPECT_EQ(data->getLevelData(3).level, 1);
    data->deserializeStaticData(tables());
    data->deserializeStaticData(tables());
    const std::map<std::uint32_t, std::uint32_t> levelFor{
        {0, 1}, {99, 1}, {100, 2}, {249, 2}, {250, 3}, {10000, 3}};
    for (const auto& [xp, level] : levelFor)
        EXPECT_EQ(data->getLevelForXp(xp), level) << xp;
    EXPECT_EQ(data->getLevelData(0).level, 1);
    EXPECT_EQ(data->getLevelData(2).level, 2);
    EXPECT_EQ(data->getLevelData(7).level, 3);
    EXPECT_EQ(data->maxLevel(), 3);
    EXPECT_EQ(data->maxXp(), 250U);
    EXPECT_EQ(data->getRewardTicketsForLevel(3), 7U);
    EXPECT_EQ(data->getRewardPowerups(3), 3U);

    data->deserializeStaticData(read<protocol::StaticDataMessage>("levels { xp_level: 1 xp_count: 50 }"));
    EXPECT_EQ(data->getLevelForXp(10), 1U);

    data->deserializeStaticData(read<protocol::StaticDataMessage>(R"(
        levels { xp_level: 1 xp_count: 0 } levels { xp_level: 2 xp_count: 900 }
        levels { xp_level: 3 xp_count: 100 } levels { xp_level: 4 xp_count: 200 })"));
    EXPECT_EQ(data->getLevelForXp(300), 1U) << "the first higher threshold ends the scan";
}

TEST(GameDataTest, stakesAreSortedAndLowestIsTheFallback)
{
    auto data = make<GameData>();
    EXPECT_EQ(data->getDefaultStake()->multiplier, 1);
    EXPECT_EQ(data->getDefaultStake()->getPointsBonusForCardNum(4), 1);
    data->deserializeStaticData(tables());
    ASSERT_EQ(data->stakes().size(), 3U);
    EXPECT_EQ(data->stakes()[1]->multiplier, 2);
    EXPECT_EQ(data->getStakeDataFor(5)->multiplier, 5);
    StakeData* lowest = data->getStakeDataFor(3);
    EXPECT_EQ(lowest->multiplier, 1);
    const std::vector<double> bonusFor{1, 1, 1.1, 1.2, 1.3, 1};
    for (std::uint32_t cards = 0; cards < bonusFor.size(); ++cards)
        EXPECT_EQ(lowest->getPointsBonusForCardNum(cards), bonusFor[cards]) << cards;
}

TEST(GameDataTest, missingValuesDefaultToZero)
{
    auto data = make<GameData>();
    EXPECT_EQ(data->dustCostChestConversion(), 0);
    data->deserializeStaticData(tables());
    EXPECT_EQ(data->getCollectionDustGain(protocol::MAGIC), 8);
    EXPECT_EQ(data->getCollectionDustGain(protocol::RARE), 0);
    EXPECT_EQ(data->getCustomizerDustGain(4), 0);
}

TEST(GameDataTest, onlySomeDaubStreaksEarnPoints)
{
    EXPECT_FALSE(GameData::getDataByDaubStreak(1));
    EXPECT_FALSE(GameData::getDataByDaubStreak(11)->needToGiveOutPoints());
    EXPECT_EQ(GameData::getDataByDaubStreak(10)->pointsBonus, 50);
}

}
