#include "game/models/quests/objectives/createQuest.h"

#include "game/models/quests/QuestObjective.h"
#include "game/models/quests/objectives/itemObjectives.h"
#include "game/models/quests/objectives/roundObjectives.h"

namespace {

template <class Kind>
Ref<QuestBase> create()
{
    return make<Kind>();
}

constexpr std::pair<std::string_view, Ref<QuestBase> (*)()> QUEST_CLASS_BY_TYPE[] = {
    {QuestObjective::N_BINGO_IN_ROUND, create<CollectNBingosInRound>},
    {QuestObjective::COLLECT_N_BINGOS, create<CollectNBingosQuest>},
    {QuestObjective::CLAIM_N_POWERUPS, create<ClaimNPowerups>},
    {QuestObjective::USE_N_POWERUPS, create<UseNPowerups>},
    {QuestObjective::OPEN_N_CHESTS, create<OpenNChests>},
    {QuestObjective::N_DAUBS, create<NDaubs>},
    {QuestObjective::N_DAUB_STREAKS, create<NDaubStreaks>},
    {QuestObjective::COLLECT_N_POINTS, create<CollectNPoints>},
    {QuestObjective::PLAY_N_GAMES, create<PlayNGames>},
    {QuestObjective::BURN_N_CARDS, create<BurnNCards>},
    {QuestObjective::COLLECT_N_CARDS, create<CollectNCards>},
    {QuestObjective::WIN_N_CASH_IN_SCRATCH_CARD, create<WinNCashInScratchCard>},
    {QuestObjective::OBTAIN_N_CASH_FROM_CHEST, create<ObtainNCashFromChest>},
    {QuestObjective::OBTAIN_N_POWERUPS_FROM_CHEST, create<ObtainNPowerupsFromChest>},
    {QuestObjective::OBTAIN_N_CUSTOMIZERS_FROM_CHEST, create<ObtainNCustomizersFromChest>},
};

}

Ref<QuestBase> createQuest(const protocol::QuestDataMessage& message)
{
    for (const auto& [objectiveType, factory] : QUEST_CLASS_BY_TYPE) {
        if (objectiveType != message.objectivetype())
            continue;
        Ref<QuestBase> quest = factory();
        quest->deserialize(message);
        return quest;
    }
    return nullptr;
}
