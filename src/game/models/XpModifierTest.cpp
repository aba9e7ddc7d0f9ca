/*
 * Checks the XP bonus for beginners and the data of the periodic bonus. Both parts feed static
 * data as protobuf text to a model of the game manager and read the outcome from it or from the
 * player. The same model serves a whole test, so each load also has to replace what the previous
 * one left.
 */
#include "game/models/XpModifier.h"

#include "game/models/ModelTest.h"
#include "game/models/PeriodicBonusManager.h"
#include "game/models/game/GameData.h"

namespace {

class XpModifierTest : public ModelTest { };

TEST_F(XpModifierTest, beginnersEarnMore)
{
    protocol::StaticDataMessage levels;
    for (std::uint32_t level = 1; level <= 12; ++level) {
        levels.add_levels()->set_xp_level(level);
        // Level n begins at 10 * n XP, so the sign-in below lands exactly on the level wanted.
        // Twelve levels leave room above the bonus ranges.
        levels.mutable_levels()->rbegin()->set_xp_count(level * 10);
    }
    gameManager()->gameData()->deserializeStaticData(levels);
    struct Case {
        const char* range;
        std::uint32_t level, earned, result;
    };
    const char* usual = "xpBonusLevelMin: 1 xpBonusLevelMax: 10 xpBonusMultiplier: 2";
    // Level 5 gets 1 + 5 / 9, and 155.6 is rounded up to 156. In the range up to 11, level 4 gets
    // 1.7: the result must be 17, not 18 through a floating-point remainder. A missing multiplier,
    // a range of one level, a reversed range and empty data all mean no bonus.
    for (const Case& each : {Case{usual, 1, 100, 200}, Case{usual, 5, 100, 156}, Case{usual, 10, 100, 100},
             Case{usual, 11, 100, 100}, Case{usual, 3, 0, 0},
             Case{"xpBonusLevelMin: 1 xpBonusLevelMax: 11 xpBonusMultiplier: 2", 4, 10, 17},
             Case{"xpBonusLevelMin: 1 xpBonusLevelMax: 10", 1, 100, 100},
             Case{"xpBonusLevelMin: 5 xpBonusLevelMax: 5 xpBonusMultiplier: 2", 5, 100, 100},
             Case{"xpBonusLevelMin: 7 xpBonusLevelMax: 3 xpBonusMultiplier: 2", 5, 100, 100},
             Case{"", 1, 100, 100}}) {
        XpModifier* modifier = gameManager()->xpModifier();
        modifier->deserializeStaticData(read<protocol::StaticDataMessage>(each.range));
        Player* player = signIn("xp_count: " + std::to_string(each.level * 10));
        player->setXpEarned(each.earned);
        modifier->modifyPlayerXp();
        EXPECT_EQ(player->xpEarned(), each.result) << each.range << " at level " << each.level;
    }
}

using PeriodicBonusManagerTest = ModelTest;

TEST_F(PeriodicBonusManagerTest, readsIntervalPrizesAndNextTime)
{
    PeriodicBonusManager* bonus = gameManager()->periodicBonusManager();
    // The interval has to be usable even before static data arrives.
    EXPECT_GT(bonus->takeInterval(), 0);
    bonus->deserializeStaticData(read<protocol::StaticDataMessage>(R"(
        periodic_data { type: "hourly" period_ms: 3600000 prizes { type: 0 quantity: 50 } prizes { type: 8 quantity: 3 } }
        periodic_data { type: "weekly" period_ms: 5 })"));
    // Taken from the hourly entry; the weekly one that follows must not override it.
    EXPECT_EQ(bonus->takeInterval(), 3'600'000);
    ASSERT_EQ(bonus->prizes().size(), 2U);
    EXPECT_EQ(bonus->prizes()[1]->toString(), "[CommodityItem type=dust quantity=3]");
    bonus->updateTakeTime(read<protocol::PlayerMessage>("periodic_bonus_time_millis: 5000"));
    EXPECT_EQ(bonus->nextTakeTime(), 5000);
    // A message without the time resets it to 0 rather than keeping the old one.
    bonus->updateTakeTime({});
    EXPECT_EQ(bonus->nextTakeTime(), 0);
    bonus->deserializeStaticData(
        read<protocol::StaticDataMessage>("periodic_data { type: 'hourly' period_ms: 0 }"));
    EXPECT_GT(bonus->takeInterval(), 0) << "the lobby divides by it";
}

}
