// Fuzzes the client data, which the server stores for each player and the models read at sign-in.
#include "game/models/quests/QuestBase.h"
#include "runtime/storage/amf.h"
#include "testing/FuzzedSession.h"
#include "testing/mutateDocument.h"

namespace {

void advanceQuests()
{
    QuestModel* quests = gameManager()->questModel();
    quests->setIsFirstStart(false);
    quests->refreshQuests(true, true);
    quests->daubRegistered(7);
    quests->daubStreakProgress(3);
    quests->cashCollected(50, "quest");
    quests->chestOpened(protocol::GOLD, {});
}

/// Plays a short session and returns the client data that it saves.
std::string play(const std::string& clientData)
{
    FuzzedSession session;
    GameManager* models = gameManager();
    Settings::instance()->parseFromJSON(FuzzedSession::hostData().settings);
    session.signIn(clientData);
    advanceQuests();
    models->giftsModel()->debugAddGifts(3);
    models->chestsData()->pushStoredChest(protocol::GOLD, 1000, "slots");
    models->chestsData()->removeStoredChestBySourceAndType("slots", protocol::SILVER);
    SlotsModel* slots = models->slotsModel();
    slots->setStoredBetIndex(slots->storedBetIndex());
    slots->setTutorSpinCount(slots->tutorSpinCount());
    session.useOffers();
    return models->clientDataManager()->clientDataByteArray();
}

}

// Seeds the corpus with what a first and a second session save.
extern "C" int LLVMFuzzerInitialize(int*, char***)
{
    const std::string first = play("");
    FuzzedSession::addSeed("clientDataFuzz", "first", first);
    FuzzedSession::addSeed("clientDataFuzz", "second", play(first));
    return 0;
}

extern "C" std::size_t LLVMFuzzerCustomMutator(
    char* data, std::size_t size, std::size_t maxSize, unsigned seed)
{
    return mutateDocument(data, size, maxSize, seed, readAmf, writeAmf);
}

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    readAmf(play({data, size})); // the saved data must be valid, even if the loaded data was not
    return 0;
}
