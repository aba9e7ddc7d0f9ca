#include "game/features/collections/CollectionsScreen.h"
#include "game/features/rewards/CommodityTakeOutDialog.h"
#include "game/features/store/ShowStore.h"
#include "game/models/offers/OfferManager.h"
#include "runtime/storage/json.h"
#include "testing/HostedGame.h"

namespace {

class EntranceTest : public HostedGame {
protected:
    /// Opens a dialog, resizes the window after `moment` seconds, and returns where the dialog's parts end.
    std::vector<std::string> partsAfter(const std::function<void()>& open, double moment)
    {
        open();
        pass(moment);
        stage->setWindowSize(960, 800);
        pass(5);
        std::vector<std::string> parts;
        for (const Ref<View>& child : DialogsManager::activeDialog()->children()) {
            parts.push_back(placeOf(*child));
            for (const Ref<View>& part : child->children())
                parts.push_back(placeOf(*part));
        }
        DialogsManager::closeAll();
        pass(1.5);
        return parts;
    }

private:
    static std::string placeOf(const View& view)
    {
        std::string text = view.className();
        for (const double number : {view.x(), view.y(), 100 * view.scaleX(), 100 * view.scaleY()})
            text += " " + std::to_string(std::lround(number));
        return text;
    }
};

TEST_F(EntranceTest, dialogsEndAtTheSamePlacesIfTheWindowIsResizedMeanwhile)
{
    startGame(Edition::canvas);
    signIn();
    pass(3);
    DialogsManager::closeAll();
    pass(1.5);
    const auto showOffer = [](const std::string& fields) {
        OfferManager* offers = gameManager()->offerManager();
        offers->parseOffers(parseJson(R"([{"id": "a", "enabled": true, "title": "A", )" + fields + "}]"));
        offers->init();
        offers->showDialog(offers->debugGetActiveOffers().back().offer);
    };
    const std::string pack = R"({"price": 5, "priceType": "CASH", "items": [{"type": "cash"}]})";
    const std::vector<std::pair<std::string, std::function<void()>>> dialogs{
        {"collections", [] { DialogsManager::addDialog(make<CollectionsScreen>()); }},
        {"store", [] { make<ShowStore>(ShowStore::CASH_MODE)->execute(); }},
        {"offer", [&] { showOffer(R"("type": "BASE", "price": 5, "rewards": [)" + pack + "]"); }},
        {"offer in parts", [&] { showOffer(R"("type": "EVENT_MULTIPACK", "rewards": [)" + pack + "]"); }},
        {"rewards", [] {
        const std::vector<Ref<CommodityItem>> cash(3, CommodityItem::create(CommodityType::CASH, "", 5));
        DialogsManager::addDialog(make<CommodityTakeOutDialog>(cash));
    }}};
    for (const auto& [name, open] : dialogs) {
        stage->setWindowSize(960, 800);
        pass(0.5);
        const auto expected = partsAfter(open, 0);
        for (const double moment : {0.1, 0.7}) {
            stage->setWindowSize(1280, 720);
            pass(0.5);
            EXPECT_EQ(partsAfter(open, moment), expected) << name << " after " << moment << " s";
        }
    }
}

}
