#include "game/models/offers/CustomOfferManager.h"

#include "game/models/ModelTest.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/net/ClientDataManager.h"
#include "runtime/storage/json.h"

namespace {

class CustomOfferManagerTest : public ModelTest { };

TEST_F(CustomOfferManagerTest, lowResourcesChooseTheFirstOfferThatFits)
{
    CustomOfferManager* offers = gameManager()->customOfferManager();
    offers->deserializeStaticData(read<protocol::StaticDataMessage>(R"(
        custom_offers { name: "off" trigger: "LOW_RESOURCES" android_item_id: "a" ltv_min: 0 ltv_max: -1 }
        custom_offers { name: "other" enabled: true trigger: "ROUND_FINISH" android_item_id: "b" ltv_min: 0 ltv_max: -1 }
        custom_offers { name: "new" enabled: true trigger: "LOW_RESOURCES" android_item_id: "c" ltv_min: 0 ltv_max: 0 }
        custom_offers { name: "all" enabled: true trigger: "LOW_RESOURCES" android_item_id: "d" ltv_min: 0 ltv_max: -1
            timeout_on_hide: 3600 })"));
    struct Case {
        int cash, powerups, spent;
        const char* clientData;
        std::string offer;
    };
    for (const Case& each :
        {Case{50, 5, 0, "{}", ""}, Case{49, 100, 0, "{}", "new"}, Case{1000, 4, 0, "{}", "new"},
            Case{0, 0, 1, "{}", "all"}, Case{0, 0, 1, R"({"d": {"lastHide": 900}})", ""},
            Case{0, 0, 1, R"({"d": {"lastPurchase": 900}})", "all"}}) {
        gameManager()->clientDataManager()->setValue("customOfferShowedData", parseJson(each.clientData));
        signIn("lifetime_value: " + std::to_string(each.spent)
            + " account { type: 0 quantity: " + std::to_string(each.cash) + " }");
        PowerupModel* powerups = gameManager()->powerupModel();
        powerups->addPowerup(Powerup::DAUB, each.powerups - powerups->powerupsTotal(), "debug");
        offers->triggerCriticalResourceValues();
        const auto& offer = offers->commitToShowOffer();
        EXPECT_EQ(offer ? offer->name() : "", each.offer)
            << each.cash << " cash, " << each.powerups << " power-ups, " << each.spent << " spent, "
            << each.clientData;
    }
}

TEST_F(CustomOfferManagerTest, hidingOrShowingAnOfferPausesIt)
{
    signIn();
    gameManager()->clientDataManager()->deserialize({});
    CustomOfferManager* offers = gameManager()->customOfferManager();
    offers->deserializeStaticData(read<protocol::StaticDataMessage>(R"(offers_global_timeout: 10
        custom_offers { enabled: true trigger: "LOW_RESOURCES" android_item_id: "a" ios_item_id: "i" ltv_min: 0
            ltv_max: -1 timeout_on_hide: 60 price: 9.99 badge_color: "YELLOW" price_text_color: 0 })"));
    const auto isOffered = [offers] {
        offers->triggerCriticalResourceValues();
        return offers->commitToShowOffer().has_value();
    };
    const Ref<ComboItem> item = offers->getOfferById("i");
    ASSERT_TRUE(item);
    EXPECT_EQ(
        std::tuple(item->itemId(), item->value(), item->price(), item->priceTexture, item->priceTextColor),
        std::tuple("a", 9, "NaN", "offers/label_yellow", WHITE));

    offers->handleCloseOfferDialog(*item);
    pass(59'000);
    EXPECT_FALSE(isOffered());
    pass(1000);
    EXPECT_TRUE(isOffered());
    offers->setLastShowTime(TimeService::serverTime());
    EXPECT_FALSE(isOffered());
    pass(10'000);
    EXPECT_TRUE(isOffered());
}

}
