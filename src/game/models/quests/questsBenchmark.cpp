/*
 * Measures how long it takes to pass four daubs to the quest model and then encode the client data
 * once, with a quest template loaded for every type in QuestType::allTypes.
 */
#include "game/GameManager.h"
#include "game/models/Player.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/quests/QuestType.h"
#include "game/net/ClientDataManager.h"
#include "game/net/TimeService.h"
#include "testing/questData.h"

#include <benchmark/benchmark.h>

namespace {

/// The worst frame of a round: a daub on each of four cards advances three quests, and the client data is encoded.
void advanceAndSaveQuests(benchmark::State& state)
{
    TimeService::instance()->setCurrentServerTime(1'000'000);
    Player::setCurrent(make<Player>(protocol::PlayerMessage()).get());
    protocol::StaticDataMessage data;
    // The right side of the assignment is evaluated first, so the ids start at 1. The goal fits in
    // 32 bits, yet at four daubs per iteration it takes 500 million iterations to reach.
    for (const char* type : QuestType::allTypes)
        *data.add_quests() = questTemplate(data.quests_size() + 1, type, "nDaubs", "goal: 2000000000");
    QuestModel* model = gameManager()->questModel();
    model->deserializeStaticData(data);
    model->refreshQuests();
    for (auto _ : state) {
        for (int card = 0; card < 4; ++card)
            model->daubRegistered(7);
        // Keeps the compiler from dropping the encoding because its result is unused.
        benchmark::DoNotOptimize(gameManager()->clientDataManager()->clientDataByteArray());
    }
    state.counters["quests"] = double(model->activeQuests().size());
    Player::setCurrent(nullptr);
    releaseShared();
}
BENCHMARK(advanceAndSaveQuests)->Unit(benchmark::kMicrosecond);

}
