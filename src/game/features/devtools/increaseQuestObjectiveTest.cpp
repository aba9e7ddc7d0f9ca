/*
 * Checks how far a single call of increaseQuestObjective() moves a freshly started quest, using
 * the quest model of a hosted game. progressAfterOnePress() loads one quest from a text template,
 * starts it, makes the call and returns the progress. One test runs it over a table of objectives
 * and options, the other after taking the room away.
 */
#include "game/features/devtools/increaseQuestObjective.h"

#include "game/models/quests/QuestModel.h"
#include "game/models/quests/QuestType.h"
#include "game/models/room/Room.h"
#include "testing/HostedGame.h"
#include "testing/questData.h"

namespace {

struct IncreaseQuestObjectiveTest : HostedGame {
    IncreaseQuestObjectiveTest() : HostedGame(Content::light) { signIn(); }

    static std::int32_t progressAfterOnePress(
        const char* objective, const std::string& options, int goal = 60)
    {
        // Each call loads its quest under the same id 1, so the quest is looked up again after
        // loading.
        protocol::StaticDataMessage data;
        *data.add_quests() = questTemplate(
            1, QuestType::EVENT_QUEST, objective, "options: '" + options + "' goal: " + std::to_string(goal));
        QuestModel* model = gameManager()->questModel();
        model->deserializeStaticData(data);
        const Ref<QuestBase> quest = model->getQuestById(1);
        model->startQuest(quest);
        increaseQuestObjective(*quest);
        return quest->getProgress();
    }
};

TEST_F(IncreaseQuestObjectiveTest, advancesEveryKindOfObjective)
{
    // With the default goal of 60 one part is 10. Objectives that sum amounts therefore expect 10,
    // or 20 for two cash prizes and 11 for the customizers, while those that count events expect
    // 1. "rarity,unknown" expects 0 because no powerup is found to send.
    const struct {
        const char *objective, *options;
        int progress;
    } cases[] = {
        {"collectNBingos", "any", 1},
        {"collectNBingos", "top,3", 1},
        {"collectNBingos", "pattern,corners", 1},
        {"collectNBingos", "x2", 1},
        {"collectNBingos", "card_boost,3", 1},
        {"nBingoInRound", "3", 1},
        {"nBingoInRound", "12", 1},
        {"useNPowerups", "", 1},
        {"useNPowerups", "rarity,rarityMagic", 1},
        {"useNPowerups", "rarity,unknown", 0},
        {"claimNPowerups", "powerup,cash", 1},
        {"openNChests", "2", 1},
        {"nDaubs", "", 1},
        {"nDaubs", "number,17", 1},
        {"nDaubStreaks", "4", 1},
        {"collectNPoints", "", 10},
        {"collectNPoints", "card_boost,3", 10},
        {"playNGames", "", 1},
        {"playNGames", "3", 1},
        {"playNGames", "min_cards,2", 1},
        {"playNGames", "card_boost,3", 1},
        {"burnNCards", "customizer", 1},
        {"burnNCards", "collection", 1},
        {"collectNCards", "customizer", 1},
        {"collectNCards", "collection", 1},
        {"winNCashInScratchCard", "", 10},
        {"winNCashInScratchCard", "minCash,150", 1},
        {"obtainNCashFromChest", "1", 20},
        {"obtainNPowerupsFromChest", "", 10},
        {"obtainNCustomizersFromChest", "-1", 11},
    };
    for (const auto& [objective, options, progress] : cases)
        EXPECT_EQ(progressAfterOnePress(objective, options), progress) << objective << " " << options;
    // 4 / 6 is 0 in integers, so this covers the raise to a part of 1.
    EXPECT_EQ(progressAfterOnePress("collectNPoints", "", 4), 1);
}

TEST_F(IncreaseQuestObjectiveTest, sendsNoEventThatNeedsAMissingRoom)
{
    // Without a current room there is no stake, and these four events are skipped.
    Room::setCurrent(nullptr);
    for (const char* objective : {"collectNBingos", "nBingoInRound", "collectNPoints", "playNGames"})
        EXPECT_EQ(progressAfterOnePress(objective, ""), 0) << objective;
    // A card boost brings its own stake, so it still counts without a room.
    EXPECT_EQ(progressAfterOnePress("collectNBingos", "card_boost,3"), 1);
}

}
