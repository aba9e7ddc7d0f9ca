#include "game/analytics/inHouseEvents.h"
#include "game/analytics/progressEvents.h"
#include "game/analytics/sessionEvents.h"
#include "game/analytics/transactionEvents.h"
#include "game/models/ModelTest.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/Collection.h"
#include "game/models/economy/CommodityType.h"
#include "game/models/game/GameData.h"
#include "game/models/game/XPLevel.h"
#include "game/models/offers/OfferItem.h"
#include "game/models/quests/IQuestItem.h"
#include "game/models/skinning/CustomizerItemBase.h"
#include "game/models/slots/SpinResult.h"
#include "game/store/items/ChestStoreItem.h"
#include "game/store/items/PowerupPackStoreItem.h"
#include "runtime/device/Device.h"
#include "testing/eventText.h"

namespace {

class ThirdPartyEventsTest : public ModelTest {
protected:
    ~ThirdPartyEventsTest() override { device = Device(); }

    static void expect(const DDNAEvent& event, const std::string& text)
    {
        EXPECT_EQ(eventText(event.getContents()), text);
    }

    static std::string reward(const std::string& name, const std::string& products)
    {
        return "reward:{rewardName:" + name + ",rewardProducts:{" + products + "}}";
    }

    static std::string purchase(
        const std::string& name, const std::string& spent, const std::string& received)
    {
        return "transaction {transactionType:PURCHASE,transactionName:" + name + ",productsSpent:{" + spent
            + "},productsReceived:{" + received + "}";
    }
};

struct FakeQuest : IQuestItem {
    std::int32_t id() const override { return 31; }
    const std::string& type() const override { return type_; }
    std::int32_t getProgress() const override { return 2; }
    std::int32_t currentDuration() const override { return 60; }
    std::int32_t currrentTimeout() const override { return 40; }
    const CommodityItem* reward() const override { return reward_; }
    std::int32_t skipPrice() const override { return 75; }

    std::string type_ = "dailyQuest";
    Ref<CommodityItem> reward_ = CommodityItem::create(CommodityType::CHEST, "3", 1);
};

TEST_F(ThirdPartyEventsTest, includePlayerAndDeviceFields)
{
    const auto common = [](const DDNAEvent& event) {
        const Value contents = event.getContents();
        const Value params = contents["eventParams"];
        return contents["userID"].toText() + " " + params["platform"].toText() + " "
            + params["userLevel"].toText() + " " + params["userXP"].toText();
    };
    EXPECT_EQ(common(DDNANewPlayerEvent()), "-1 ANDROID -1 -1");
    signIn("player_id: 70000000001 xp_level: 4 xp_count: 900");
    EXPECT_EQ(common(DDNANewPlayerEvent()), "70000000001 ANDROID 4 900");

    DDNAEvent event("test");
    event.addParamsField("nothing", nullptr).addParamsField("none", 0).addParamsField("empty", "");
    EXPECT_TRUE(hasLogged("DDNAEvent got null value for nothing"));
    event.addField("timestamp", 5).addField("deviceId", "d").addField("socialId", "s");
    expect(event, "test {none:0,empty:,deviceID:d,socialId:s}");
    EXPECT_EQ(event.getContents()["eventTimestamp"].toInt32(), 5);
    EXPECT_NE(
        event.getContents()["eventUUID"].toText(), DDNAEvent("test").getContents()["eventUUID"].toText());
}

TEST_F(ThirdPartyEventsTest, reportProgress)
{
    signIn();
    expect(
        DDNALevelUpEvent(XPLevel(read<protocol::XpLevelDataMessage>(
            "xp_level: 12 rewards { type: 0 quantity: 100 } rewards { type: 3 quantity: 2 powerup_type: 6 }"
            " rewards { type: 8 quantity: 5 }"))),
        "levelUp {levelUpName:12,"
            + reward("level_12_reward",
                "items:[" + itemText(2, "instabingo", "powerup") + "],virtualCurrencies:["
                    + currencyText(100, "cash") + "]")
            + "}");
    expect(DDNACommodityChangeEvent({CommodityType::CASH, -5, "questSkip"}),
        "commodityRemoved {commodityChangeSource:questSkip,commodityQuantity:-5,commodityType:cash}");
    expect(DDNACommodityChangeEvent({CommodityType::POWERUP, 1, "chestOpened:GOLD", "doubleDaub"}),
        "commodityAdded {commodityChangeSource:chestOpened,commodityQuantity:1,commodityType:powerup,"
        "commodityPowerupType:doubleDaub,commodityChangeSourceAdditionalData:GOLD,"
        "commoditySubType:doubleDaub}");
    expect(DDNATutorialEvent("roundFinish_1", false),
        "tutorialStep {step:roundFinish_1,additionalTutorialStepData:}");
    expect(DDNATutorialEvent("roundFinish_1", true),
        "tutorialStep {step:roundFinish_1,additionalTutorialStepData:true}");
    expect(DDNAGiftClaimEvent(3, CommodityType::CASH, 60),
        "giftClaim {totalGiftsClaimed:3,commodityQuantity:60,commodityType:cash}");

    const FakeQuest quest;
    const std::string facts = "questType:dailyQuest,questID:31,questDuration:60,questTimeToTimeout:40";
    expect(DDNAQuestAddedEvent(quest), "questAdded {" + facts + "}");
    expect(DDNAQuestProgressUpdateEvent(quest), "questProgressUpdate {" + facts + ",progress:2}");
    expect(DDNAQuestCompletedEvent(quest), "questCompleted {" + facts + "}");
    expect(DDNAQuestClaimedEvent(quest, quest.reward()),
        "questClaimed {" + facts + "," + reward("questReward", "items:[" + itemText(1, "3", "chest") + "]")
            + "}");
    expect(DDNAQuestSkippedEvent(quest), "questSkipped {" + facts + ",price:75}");
    expect(DDNAQuestTimeoutEvent(quest), "questTimeout {" + facts + "}");

    const auto spin = make<SpinResult>();
    spin->reward = make<SlotMachineReward>("vaults");
    spin->reward->commodityItem = make<CommodityItem>(CommodityType::CASH, 500);
    expect(DDNASlotSpinEvent("normal", 25, 3, *spin, true),
        "slotSpin {" + reward("spinReward", "virtualCurrencies:[" + currencyText(500, "cash") + "]")
            + ",price:25,spinAcceleratedMode:true,spinType:normal,spinWinningCombo:vaults,spinWinType:mega,"
              "step:3}");
    spin->reward = make<SlotMachineReward>("no_win");
    expect(DDNASlotSpinEvent("free", 5, 8, *spin, false),
        "slotSpin {" + reward("spinReward", "")
            + ",price:5,spinAcceleratedMode:false,spinType:free,spinWinningCombo:no_win,spinWinType:simple,"
              "step:8}");
}

TEST_F(ThirdPartyEventsTest, reportChestsAndCards)
{
    gameManager()->gameData()->deserializeStaticData(read<protocol::StaticDataMessage>(
        "currencyConverter { dust_gain_customizer_magic: 2.5 dust_gain_collection_normal: 1.5 }"));
    const auto skin =
        make<CustomizerItemBase>(protocol::CARD, read<protocol::CustomCard>("id: 6 name: 'Waves' rarity: 2"));
    const auto collection = make<Collection>(read<protocol::CollectionDataMessage>(R"(
        name: "Harbour" pages { name: "Ships" items { item_id: 4 name: "Tug" rarity: 1 }
            permanent_prizes { type: 2 quantity: 10 } permanent_prizes { type: 7 quantity: 1 } one_time_prizes { type: 0 quantity: 70 }
            one_time_prizes { type: 3 quantity: 3 } })"));
    const CollectionPage& page = *collection->pages()[0];

    const auto chest = make<ChestData>();
    chest->fillChest(protocol::GOLD, false, 99, 0,
        {{50}, {}, {ChestPowerupPack::create("rarityNormal", {{"daub", 3}, {"x2", 1}})}, {skin}});
    const std::string facts = "chestType:GOLD,chestSeed:99";
    expect(DDNAChestOpenedEvent(*chest, "boughtChest", Price{protocol::REAL, 4.99}),
        "chestOpened {" + facts + ","
            + reward("chestReward",
                "items:[" + itemText(3, "daub", "powerup") + "," + itemText(1, "x2", "powerup") + ","
                    + itemText(1, "Waves", "customCardSkin") + "],virtualCurrencies:["
                    + currencyText(50, "cash") + "]")
            + ",chestOpenSource:boughtChest,price:4.99,priceType:real}");
    const std::array slots{chest, make<ChestData>(1)};
    expect(DDNAChestTimerStartedEvent(*chest, slots, true),
        "chestTimerStarted {" + facts + ",isTutorial:true,chestSlotsFilled:1}");

    expect(DDNACollectionPageCompleted(page, {{"xp", 2}}),
        "collectionPageCompleted {collectionPageNum:0,collectionName:Harbour,"
            + reward("collectionPageReward",
                "items:[" + itemText(10, "cashBonus.Ships", "permanentBonus") + ","
                    + itemText(1, "", "permanentBonus") + "," + itemText(2, "xp", "powerup")
                    + "],virtualCurrencies:[" + currencyText(70, "cash") + "]")
            + "}");
    expect(DDNACardBurnEvent(*page.items()[0], 3),
        "cardBurn {cardID:4,cardName:Tug,cardQuantity:3,cardDustGain:1,totalDustGain:4,cardType:collection}");
    expect(DDNACardBurnEvent(*skin, 1),
        "cardBurn {cardID:6,cardName:Waves,cardQuantity:1,cardDustGain:2,totalDustGain:2,"
        "customizerType:customCardSkin,cardType:customizer}");
}

TEST_F(ThirdPartyEventsTest, rewardsListDrawnVoicesButNoSpins)
{
    const auto voice = make<CommodityItem>(CommodityType::QUASIRANDOM_VOICEOVER, 1);
    voice->data = Cards{CustomizerItemBase::createDefault(protocol::VOICEOVER, "Captain", "")};
    expect(DDNAQuestClaimedEvent(FakeQuest(), voice),
        "questClaimed {questType:dailyQuest,questID:31,questDuration:60,questTimeToTimeout:40,"
            + reward("questReward", "items:[" + itemText(1, "Captain", "customCallerPack") + "]") + "}");

    const auto spin = make<SpinResult>();
    spin->reward = make<SlotMachineReward>("free_spins");
    spin->reward->commodityItem = make<CommodityItem>(CommodityType::SLOT_FREE_SPINS, 5);
    expect(DDNASlotSpinEvent("normal", 25, 3, *spin, false),
        "slotSpin {" + reward("spinReward", "")
            + ",price:25,spinAcceleratedMode:false,spinType:normal,spinWinningCombo:free_spins,"
              "spinWinType:big,step:3}");
    EXPECT_FALSE(hasLogged("could not find handler"));
}

TEST_F(ThirdPartyEventsTest, transactionsListPriceAndProducts)
{
    const auto cash = [](int amount) { return "virtualCurrencies:[" + currencyText(amount, "cash") + "]"; };
    const auto one = [](const std::string& name, const std::string& type) {
        return "items:[" + itemText(1, name, type) + "]";
    };
    expect(DDNAScratchCardTransactionEvent("high_rate", 0),
        purchase("scratchCardBuy", cash(0), one("high_rate", "scratchCard")) + "}");
    expect(DDNACardBuyTransactonEvent(40, 1, "tutorial2"),
        purchase("bingoCardBuy", cash(40), one("tutorial2", "bingoCard")) + ",matchID:tutorial2}");
    expect(DDNADustConversionTransaction(300, protocol::SUPER),
        purchase("dustToChestConversion", "virtualCurrencies:[" + currencyText(300, "dust") + "]",
            one("SUPER", "chest"))
            + "}");
    expect(DDNACustomizerSetTransactionEvent(
               500, *CustomizerItemBase::createDefault(protocol::DAUB_ICON, "Anchor", "")),
        purchase("customizerSetPurchase", cash(500), one("Anchor", "customDauber")) + "}");

    // 19.99 * 100 is just under 1999 in floating point.
    expect(DDNAStoreItemTransactionEvent(
               *make<ChestStoreItem>(parseJson(R"({"itemId":"c","price":19.99,"priceType":"real"})"))),
        purchase("chestStorePurchase", "realCurrency:{realCurrencyAmount:1999,realCurrencyType:USD}",
            one("PREMIUM", "chest"))
            + ",productID:c}");
    expect(DDNAStoreItemTransactionEvent(
               *make<PowerupPackStoreItem>(parseJson(R"({"itemId":"p","price":90,"priceType":"cash"})")),
               {{"xp", 1}}),
        purchase("powerupStorePurchase", cash(90), one("xp", "powerup"))
            + ",transactionOnSale:false,productID:p}");
    const auto offer = make<OfferItem>();
    offer->parse(parseJson(R"({"storeItemId": "o", "priceType": "FREE", "rewards": [
        {"items": [{"type": "cash", "quantity": 9}]},
        {"storeItemId": "p", "priceType": "CASH", "price": 3, "items": [{"type": "cash", "quantity": 5}]}]})"));
    expect(DDNAStoreItemTransactionEvent(*offer->rewards()[1]->storeItem()),
        purchase("offerPurchase", cash(3), cash(5)) + ",productID:p}");
    offer->parseRewards(
        parseJson(R"([{"items": [{"type": "cash", "quantity": 9}, {"type": "powerup_card"}]}])"));
    expect(DDNAStoreItemTransactionEvent(*offer->storeItem()), // the power-ups are not drawn yet
        purchase("offerPurchase", "", cash(9)) + ",productID:o}");
}

TEST_F(ThirdPartyEventsTest, reportAttribution)
{
    const struct {
        const char* data;
        const char* params; // null if no event is expected
    } cases[]{
        {R"({"af_status":"Organic","is_fb":0})",
            "acquisitionChannel:Organic,afAttrStatus:ORGANIC,"
            "afAttrIsFacebook:false"},
        {R"({"af_status":"Non-organic","campaign":"May","media_source":"ads","cost_cents_USD":"12.7"})",
            "acquisitionChannel:May,afAttrStatus:NON-ORGANIC,afAttrCampaign:May,afAttrMediaSource:ads,"
            "afAttrCostCurrency:USD,afAttrCostValue:12,acquisitionCost:12"},
        {R"({"af_status":"Non-organic","media_source":"ads"})", nullptr},
        {R"({"fb_source":"feed","af_channel":"post","ref":"r","c":"x"})",
            "afAttrStatus:ORGANIC,acquisitionChannel:Facebook,afAttrMediaSource:post,afAttrMessage:r"},
        {R"({"c":"spring","offer_ref":"gift"})", "afAttrStatus:NON-ORGANIC,acquisitionChannel:spring"},
        {R"({"c":"","offer_ref":"gift"})",
            "afAttrStatus:ORGANIC,acquisitionChannel:Facebook,afAttrMediaSource:freebie,afAttrMessage:gift"},
        {R"({"c":""})", nullptr},
        {"[1]", nullptr},
    };
    signIn();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.data);
        const std::optional<DDNAEvent> event = DDNAAppsflyerDataEvent(parseJson(each.data));
        ASSERT_EQ(event.has_value(), each.params != nullptr);
        if (!event)
            continue;
        expect(*event, "appsFlyerAttribution {" + std::string(each.params) + "}");
        EXPECT_FALSE(event->getContents()["eventParams"].has("userXP"));
    }
}

TEST_F(ThirdPartyEventsTest, reportPushTokenOnMobileDevices)
{
    const auto token = [] { return DDNANotificationServicesEvent("<0123 4567\n89>"); };
    expect(token(), "notificationServices {androidRegistrationID:<0123 4567\\n89>}");
    device = Device(Edition::ios);
    expect(token(), "notificationServices {pushNotificationToken:0123456789}");
    SOSLog::add("sent 0123456789");
    EXPECT_FALSE(hasLogged("0123456789"));
    device = Device(Edition::canvas);
    expect(token(), "notificationServices {}");
}

}
