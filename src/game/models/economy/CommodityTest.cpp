#include "game/models/economy/CommodityItem.h"
#include "game/models/economy/CommodityType.h"
#include "game/models/economy/Price.h"
#include "game/models/economy/TypeParser.h"
#include "game/models/economy/ValueDataTable.h"
#include "runtime/storage/json.h"

TEST(CommodityTest, itemsAreReadFromSettings)
{
    const auto toText = [](const std::string& json) {
        const auto item = CommodityItem::createFromRaw(parseJson(json));
        return commodityTypeName(item->type) + "/" + item->subType + "/" + std::to_string(item->quantity);
    };
    EXPECT_EQ(toText(R"({"type": "chest", "subType": "4", "quantity": 2.7})"), "chest/4/2");
    EXPECT_EQ(toText(R"({"type": "cash"})"), "cash//1");
    EXPECT_EQ(toText(R"({"type": "cash", "quantity": 0})"), "cash//0");
    EXPECT_EQ(toText(R"({})"), "unknown//1");
    const auto none = CommodityItem::createFromRaw(parseJson("{}"), true);
    EXPECT_FALSE(none);
}

TEST(CommodityTest, pricesAreReadFromSettings)
{
    struct Case {
        const char* json;
        int priceType;
        double price;
        bool isFree;
    };
    for (const Case& each : {Case{R"({"price": "4.99", "priceType": "REAL"})", 4, 4.99, false},
             Case{R"({"price": 30, "priceType": "CASH"})", 0, 30, false},
             Case{R"({"price": -1})", 4, 0, false}, Case{R"({"priceType": "FREE"})", -1, 0, true},
             Case{R"({"price": 5, "priceType": "cash"})", -1, 5, false}}) {
        Price price;
        price.parse(parseJson(each.json));
        EXPECT_EQ(price.priceType, each.priceType) << each.json;
        EXPECT_EQ(price.price, each.price) << each.json;
        EXPECT_EQ(price.isFree, each.isFree) << each.json;
    }
}

TEST(CommodityTest, totalOfHugeCountsDoesNotOverflow)
{
    EXPECT_EQ(totalOf({{"daub", 2'147'483'647}, {"x2", 2}}), 2'147'483'647);
}

TEST(CommodityTest, protocolTypesAreConverted)
{
    EXPECT_EQ(getTypeByCommodityItemMessageType(protocol::DUST), CommodityType::DUST);
    EXPECT_EQ(getTypeByCommodityItemMessageType(protocol::ENERGY), CommodityType::CASH);
    EXPECT_EQ(TypeParser::parseFromString("POWERUP_RARE"), protocol::POWERUP_RARE);
    EXPECT_EQ(TypeParser::parseFromString(""), -1);
}

TEST(CommodityTest, tableReturnsFirstKeyAtOrAboveTheNumber)
{
    const ValueDataTable badges(parseJson(R"({"10000": 2, "60": 0, "75": 1})"));
    const std::map<double, int> badgeFor{{0, 0}, {60, 0}, {70, 1}, {75, 1}, {80, 2}, {20000, 2}};
    for (const auto& [percent, badge] : badgeFor)
        EXPECT_EQ(badges.getData(percent).toInt32(), badge) << percent;
    EXPECT_TRUE(ValueDataTable().getData(1).isAbsent());
}
