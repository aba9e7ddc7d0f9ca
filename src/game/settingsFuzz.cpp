// Fuzzes the settings file: its switches, the store's catalogue and the offers.
#include "game/store/StoreData.h"
#include "runtime/storage/json.h"
#include "testing/FuzzedSession.h"
#include "testing/mutateDocument.h"

// Seeds the corpus with the host's file, and with each of its offers alone.
extern "C" int LLVMFuzzerInitialize(int*, char***)
{
    const std::string& file = FuzzedSession::hostData().settings;
    FuzzedSession::addSeed("settingsFuzz", "host", file);
    const Value offers = parseJson(file)["offers"];
    for (const Value& offer : offers.values())
        FuzzedSession::addSeed("settingsFuzz", offer["id"].toText(),
            jsonText(Value::object({{"offers", Value::list({offer})}})));
    return 0;
}

extern "C" std::size_t LLVMFuzzerCustomMutator(
    char* data, std::size_t size, std::size_t maxSize, unsigned seed)
{
    return mutateDocument(
        data, size, maxSize, seed, parseJson, [](const Value& file) { return jsonText(file); });
}

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    FuzzedSession session;
    if (!Settings::instance()->parseFromJSON({data, size}))
        return 0;
    const auto callGetters = [](const auto& items) {
        for (const auto& item : items) {
            item->priceText();
            item->value();
            item->totalQuantity();
        }
    };
    const StoreData* store = gameManager()->storeData();
    callGetters(store->cashItems());
    callGetters(store->powerupItems());
    callGetters(store->chestItems());
    callGetters(gameManager()->offerManager()->allOfferStoreItems());
    session.signIn("");
    session.useOffers();
    return 0;
}
