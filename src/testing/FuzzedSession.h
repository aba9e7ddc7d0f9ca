// A signed-in session that uses the local host's static data, without a connection or views. Fuzzers create
// one for each input.
#pragma once
#include "game/GameManager.h"
#include "game/analytics/analyticsMuted.h"
#include "game/core/Settings.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/game/GameData.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/models/offers/CustomOfferManager.h"
#include "game/models/offers/OfferManager.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/slots/SlotsModel.h"
#include "game/net/ClientDataManager.h"
#include "host/DataSet.h"
#include "runtime/core/Clock.h"
#include "runtime/core/Timers.h"
#include "runtime/core/guarded.h"
#include "runtime/core/random.h"
#include "runtime/core/time.h"
#include "runtime/storage/files.h"

#include <filesystem>

/// Any uncaught exception from a model terminates the program, so that the fuzzer reports it.
class FuzzedSession {
public:
    static const host::DataSet& hostData()
    {
        static const host::DataSet data = host::DataSet::load(programFolder() + "host/");
        return data;
    }

    /// Writes a seed input into the folder corpus/<fuzzer> next to the executable.
    static void addSeed(const std::string& fuzzer, const std::string& name, const std::string& bytes)
    {
        const std::string folder = programFolder() + "corpus/" + fuzzer + "/";
        std::filesystem::create_directories(folder);
        writeFile(folder + name, bytes);
    }

    FuzzedSession()
    {
        analyticsMuted = true;
        randomSource = [source = ParkMiller(777'777)]() mutable { return source.next(); };
        onUncaughtError = [](const std::exception&) { std::terminate(); };
    }

    ~FuzzedSession()
    {
        releaseShared();
        animationClock = pulseClock = {};
        timers = {};
        Object::sweep();
    }

    /// Fills the models in the order of a real sign-in.
    void signIn(const std::string& clientData)
    {
        const protocol::StaticDataMessage& tables = hostData().staticData;
        protocol::SignInOkMessage message;
        protocol::PlayerMessage& player = *message.mutable_player() = hostData().world.new_player();
        host::addText(player, "player_id: 7 games_count: 9 xp_count: 9000 xp_level: 10");
        GameManager* models = gameManager();
        models->clientDataManager()->deserialize(clientData);
        models->giftsModel()->parseSignInMessage(message);
        models->gameData()->deserializeStaticData(tables);
        Player::setCurrent(make<Player>(player).get());
        models->collectionsData()->deserializeStaticData(tables);
        models->questModel()->deserializeStaticData(tables);
        models->slotsModel()->deserializeStaticData(tables);
        models->customOfferManager()->deserializeStaticData(tables);
        models->customOfferManager()->triggerCriticalResourceValues();
        models->powerupModel()->deserializeStaticData(tables);
        models->chestsData()->deserializePrizeData(tables.chest_drop());
        models->chestsData()->deserialize(player);
        models->offerManager()->init();
        models->questModel()->init();
    }

    /// Shows and buys every offer, then lets a day pass so that their timers fire.
    void useOffers()
    {
        OfferManager* offers = gameManager()->offerManager();
        offers->setOfferStart();
        for (const OfferManager::DebugEntry& entry : offers->debugGetActiveOffers())
            if (entry.offer && entry.offer->enabled) {
                entry.offer->getCommoditiesRewards();
                entry.offer->combinedSalePercents();
                offers->checkAwaitingTakeBonus(entry.offer);
                offers->handleShowOffer(entry.offer);
            }
        for (OfferStoreItem* item : std::vector(offers->allOfferStoreItems()))
            offers->claimBoughtOffer(item);
        time_.pass(86'400'000);
        timers.run();
        offers->refresh();
    }

private:
    HeldTime time_;
};
