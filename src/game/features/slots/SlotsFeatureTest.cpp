#include "game/analytics/analyticsMuted.h"
#include "game/models/ModelTest.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/powerups/PowerupModel.h"
#include "testing/slotTables.h"

namespace {

using SlotsFeatureTest = ModelTest;

TEST_F(SlotsFeatureTest, rewardsFollowTheirWeightsAndBalancesStayExact)
{
    constexpr int spins = 100'000;
    constexpr std::array<std::int64_t, 3> stakes{5, 10, 25}, freeSpinsWon{2, 3, 4};
    const std::map<std::string, std::int64_t> multipliers{
        {"vaults", 100}, {"sacks", 40}, {"cases", 20}, {"packs", 8}, {"cash2", 3}, {"cash1", 1}};
    randomSource = [seed = ParkMiller(11)]() mutable { return seed.next(); };
    analyticsMuted = true;
    Player* player = signIn();
    SlotsModel* model = gameManager()->slotsModel();
    model->deserializeStaticData(slotTables());
    model->skipTutor();
    std::int64_t cash = 1'000'000, freeSpins = 0;
    player->setCashCount(std::uint32_t(cash), "test");
    std::map<std::string, int> counts;
    std::map<std::string_view, int> patterns;
    std::size_t chests = 0;
    for (int i = 0; i < spins; ++i) {
        const auto bet = std::size_t(i % 3);
        const Ref<SpinResult> result = model->useSpin(freeSpins > 0 ? "free" : "normal", int(bet), false);
        ASSERT_TRUE(result);
        const std::string& won = result->reward->rewardType;
        if (freeSpins > 0)
            --freeSpins;
        else
            cash -= stakes[bet];
        cash += multipliers.contains(won) ? multipliers.at(won) * stakes[bet] : 0;
        freeSpins += won == "free_spins" ? freeSpinsWon[bet] : 0;
        ASSERT_EQ(player->cashCount(), cash) << i;
        ASSERT_EQ(model->freeSpins(), freeSpins) << i;
        const std::string_view pattern = i % 2 ? result->spinPattern : SpinPattern::getForSpeedSpin();
        ASSERT_EQ(winShownBy(model->getRewardTypes(pattern, result->reward, 3)), won) << pattern;
        ++counts[won];
        ++patterns[result->spinPattern];
        if (won.ends_with("_chest"))
            for (const StoredChest& chest : gameManager()->chestsData()->storedChests()) {
                ASSERT_EQ(chest.type, won == "gold_chest" ? 1 : 4);
                gameManager()->chestsData()->removeStoredChest(chest);
                ++chests;
            }
        Object::sweep();
    }
    const auto expectShare = [](int count, double share, std::string_view name) {
        EXPECT_NEAR(count, spins * share, 4 * std::sqrt(spins * share * (1 - share))) << name;
    };
    for (const SlotPrize& prize : slotPrizes)
        expectShare(counts[prize.type], prize.weight / 1000.0, prize.type);
    for (const auto& [pattern, share] : {std::pair("SIMPLE", 0.75), {"LONG", 0.1}, {"TWISTING", 0.15}})
        expectShare(patterns[pattern], share, pattern);
    EXPECT_EQ(player->dustCount(), 15 * counts["dust"]);
    EXPECT_EQ(
        gameManager()->powerupModel()->powerupsTotal(), counts["instabingo"] + 2 * counts["three_daubs"]);
    EXPECT_EQ(chests, counts["gold_chest"] + counts["super_chest"]);
    EXPECT_EQ(cash - player->reservedCashCount(), 1'000'000) << "the lobby's bar waits for the dialog";
}

}
