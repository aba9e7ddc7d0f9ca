#include "game/models/powerups/PowerupModel.h"

#include "game/core/Settings.h"
#include "game/models/ModelTest.h"
#include "game/models/scratchCard/ScratchCardModel.h"
#include "game/models/slots/SlotsModel.h"
#include "game/store/items/PowerupPackStoreItem.h"
#include "runtime/storage/json.h"

namespace {

class PowerupModelTest : public ModelTest {
protected:
    PowerupModelTest()
    {
        powerups_->deserializeStaticData(read<protocol::StaticDataMessage>(R"(
            powerup_drop {
                shop_powerup_drop { platform: 1 shop_powerup_drops { item_id: "table" powerup_drop_table {
                    normal_drop_weights { type: 5 weight: 1 }
                    rare_drop_weights { type: 3 weight: 1 }
                    rare_drop_weights { type: 6 weight: 0 }
                    rare_drop_weights { type: 7 weight: 0 }
                } } }
                shop_powerup_drop { platform: 2 }
            }
            genericDropData { type: "minigameDrop" entry: "spin25:3" }
            genericDropData { type: "freeSpinsByBet" entry: "5" weight: 100 })"));
    }

    static auto account(const std::string& text) { return read<protocol::PlayerMessage>(text).account(); }

    PowerupCounts buy(const std::string& quantities, const std::string& table = "table")
    {
        const auto pack = make<PowerupPackStoreItem>(
            parseJson(R"({"itemId": "pack", "dropTableItemId": ")" + table + "\", " + quantities + "}"));
        return powerups_->addPowerupsFromPack(*pack);
    }

    PowerupModel* powerups_ = gameManager()->powerupModel();
};

TEST_F(PowerupModelTest, usingPowerupsEarnsNewOnes)
{
    const std::map<std::uint32_t, std::int32_t> earnedFor{
        {0, 0}, {1, 0}, {2, 0}, {3, 1}, {5, 1}, {6, 2}, {10, 2}, {11, 3}, {17, 3}, {27, 5}};
    for (const auto& [used, earned] : earnedFor)
        EXPECT_EQ(PowerupModel::getEarnedPowerup(used), earned) << used;
}

TEST_F(PowerupModelTest, readsAndWritesTheAccount)
{
    powerups_->deserializePlayerPowerups(account(R"(
        account { type: 3 quantity: 2 } account { type: 3 quantity: 3 powerup_type: 1 }
        account { type: 3 quantity: 4 powerup_type: 1 } account { type: 0 quantity: 100 })"));
    EXPECT_EQ(powerups_->getPowerupCount(Powerup::X2), 2);
    EXPECT_EQ(powerups_->powerupsTotal(), 9);
    powerups_->addPowerup(Powerup::X2, -2, "roundUse");
    ASSERT_EQ(powerups_->getPowerupCommodities().size(), 1U);
    EXPECT_EQ(powerups_->getPowerupCommodities()[0].quantity(), 7U);
    EXPECT_EQ(powerups_->getRandomPowerup(), Powerup::DAUB);
    powerups_->grantPowerups({{Powerup::XP, 3}}, "quest");
    powerups_->deserializePlayerPowerups({});
    EXPECT_FALSE(powerups_->getRandomPowerup());
    EXPECT_EQ(powerups_->reservedPowerupsCount(), 0) << "the lobby's bar would show three too few";
}

TEST_F(PowerupModelTest, packContainsItsPromisedQuantities)
{
    EXPECT_EQ(
        buy(R"("normalQuantity": 2, "rareQuantity": 2)"), (PowerupCounts{{"tripleDaub", 2}, {"xp", 2}}));
    EXPECT_EQ(
        buy(R"("rareQuantity": 3)"), (PowerupCounts{{"instabingo", 1}, {"minigame", 1}, {"tripleDaub", 1}}));
    EXPECT_EQ(
        buy(R"("rareQuantity": 4)"), (PowerupCounts{{"instabingo", 1}, {"minigame", 1}, {"tripleDaub", 2}}));
    EXPECT_EQ(powerups_->powerupsTotal(), 11);
    EXPECT_EQ(totalOf(buy(R"("normalQuantity": 2, "magicQuantity": 3, "rareQuantity": 4)", "unknown")), 9)
        << "paid for, and the table is missing";
}

TEST_F(PowerupModelTest, invalidDrawsAreClampedOrEmpty)
{
    EXPECT_EQ(totalOf(PowerupModel::createByRarityAndCount(Powerup::RARITY_NORMAL, 2'000'000'000)), 10000);
    EXPECT_TRUE(PowerupModel::createByRarityAndCount("rarityEpic", 3).empty());
    EXPECT_TRUE(PowerupModel::createByRarityAndCount(Powerup::RARITY_NORMAL, -3).empty());
}

TEST_F(PowerupModelTest, minigamesDropOnlyWhenEnabled)
{
    draw({0.99});
    EXPECT_EQ(
        PowerupModel::createByRarityAndCount(Powerup::RARITY_RARE, 1), (PowerupCounts{{"instabingo", 1}}));
    EXPECT_TRUE(Settings::instance()->parseFromJSON(R"({"minigamePowerupsEnabled": true})"));
    EXPECT_EQ(
        PowerupModel::createByRarityAndCount(Powerup::RARITY_RARE, 1), (PowerupCounts{{"minigame", 1}}));
    EXPECT_EQ(PowerupModel::getRarity(Powerup::MINIGAME), Powerup::RARITY_RARE);
}

TEST_F(PowerupModelTest, minigameDropIsRoutedToItsGame)
{
    EXPECT_EQ(powerups_->getRandomMinigameDrop().toString(), "[Minigame type=13 quantity=3]");
    const std::map<std::string, std::pair<int, int>> dropFor{{"scratchHigh:1", {10, 1}}, {"bonus:2", {11, 2}},
        {"spin10", {11, 1}}, {"spin50:x", {14, 0}}, {"spin5:2:7", {11, 2}}, {"spin10:2.7", {12, 2}}};
    for (const auto& [entry, expected] : dropFor) {
        const Minigame drop = Minigame::minigameFromWeightTable(entry);
        EXPECT_EQ(std::pair(drop.type, drop.quantity), expected) << entry;
    }
    for (const int type : {8, 9, 12, 12})
        Minigame::routeMinigameDrop({type, 3});
    EXPECT_EQ(gameManager()->scratchCardModel()->bonusScratchesLow(), 3);
    EXPECT_EQ(gameManager()->slotsModel()->totalBonusSpins(), 6);
    EXPECT_EQ(Minigame({12, 3}).getBet(), 10);
    EXPECT_EQ(Minigame::getDropString(15), "MINI-GAME");
}

TEST_F(PowerupModelTest, powerupsMapToTheirTextures)
{
    EXPECT_EQ(Powerup::getTexture("x2"), "powerup/icons/2x");
    EXPECT_EQ(Powerup::getTexture("y2"), "");
    EXPECT_EQ(Powerup::getCellTexture("daub"), "card/powerups/cash");
    EXPECT_EQ(Powerup::getCellTexture("x2", true), "card/powerups_gray/x2");
    EXPECT_EQ(Powerup::getCellTexture("instabingo", true), "card/powerups/instabingo");
    EXPECT_EQ(Powerup::getRarityName("rarityEpic"), "unknown rarityEpic");
    for (const char* name : Powerup::allPowerUps)
        EXPECT_NE(Powerup::getHintForPowerup(name), "") << name;
}

}
