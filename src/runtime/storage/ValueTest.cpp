#include "runtime/storage/json.h"

#include <limits>

namespace {

TEST(ValueTest, convertsLoosely)
{
    constexpr double none = std::numeric_limits<double>::quiet_NaN();
    struct Case {
        Value value;
        bool present, set;
        double number;
        std::int32_t whole;
        std::string text;
    };
    const Case cases[]{
        {{}, false, false, none, 0, ""},
        {nullptr, false, false, 0, 0, ""},
        {false, true, false, 0, 0, "false"},
        {true, true, true, 1, 1, "true"},
        {0, true, false, 0, 0, "0"},
        {none, true, false, none, 0, "NaN"},
        {-4.99, true, true, -4.99, -4, "-4.99"},
        {4294967295.0, true, true, 4294967295.0, -1, "4294967295"},
        {"", true, false, 0, 0, ""},
        {"0", true, true, 0, 0, "0"},
        {" 12 ", true, true, 12, 12, " 12 "},
        {"12px", true, true, none, 0, "12px"},
        {Value::list({1, nullptr, "a"}), true, true, none, 0, "1,,a"},
        {Value::object(), true, true, none, 0, "[object Object]"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(jsonText(each.value));
        EXPECT_EQ(each.value.isPresent(), each.present);
        EXPECT_EQ(each.value.isSet(), each.set);
        EXPECT_TRUE(each.value.toNumber() == each.number
            || (std::isnan(each.value.toNumber()) && std::isnan(each.number)));
        EXPECT_EQ(each.value.toInt32(), each.whole);
        EXPECT_EQ(each.value.toText(), each.text);
    }
}

TEST(ValueTest, listsAndObjectsAreSharedAndKeepTheirOrder)
{
    Value data = parseJson(R"({"quests":{"b":1,"a":2},"chests":[[3,5,"store"]]})");
    Value quests = data["quests"];
    quests.set("c", 3);
    quests.set("b", 4);
    data["chests"].add(7);
    EXPECT_EQ(jsonText(data), R"({"quests":{"b":4,"a":2,"c":3},"chests":[[3,5,"store"],7]})");
    EXPECT_TRUE(data["quests"] == quests);
    EXPECT_FALSE(Value::object() == Value::object()) << "equal content, but different objects";
    EXPECT_TRUE(Value("a") == Value("a"));

    for (int i = 0; i < 100; ++i)
        quests.set("key" + std::to_string(i), i);
    quests.remove("a");
    quests.set("key50", "x");
    EXPECT_EQ(quests.size(), 102U);
    EXPECT_EQ(quests["key50"].toText() + quests["key99"].toText(), "x99");
    EXPECT_TRUE(quests["a"].isAbsent());
    EXPECT_FALSE(quests.has("a"));
    EXPECT_THROW(Value(5).set("a", 1), std::logic_error);
}

TEST(JsonTest, roundTrips)
{
    const std::string text = R"({"a":[null,true,-0.5,1e+21,"\"\\\n\u0001é/"],"":{}})";
    EXPECT_EQ(jsonText(parseJson(text)), text);
    EXPECT_EQ(jsonText(parseJson(R"( {"a" : 1.0, "b": null, "a": "\u00e9\ud83d\ude00"} )")),
        R"({"a":"é😀","b":null})");
    EXPECT_EQ(jsonText(Value::object({{"gone", {}}, {"broken", "a\xff"}, {"none", std::nan("")}})),
        R"({"broken":"a�","none":null})");
}

TEST(JsonTest, rejectsMalformedAndDeeplyNestedInput)
{
    for (const std::string text : {"", "{", "[1,]", "<html></html>", "{\"a\":1}x", "\"\xff\"", "nan"})
        EXPECT_THROW(parseJson(text), std::runtime_error) << text;
    EXPECT_THROW(parseJson(std::string(1'000'000, '[')), std::runtime_error);
    Value ring = Value::list();
    ring.add(ring);
    EXPECT_THROW(jsonText(ring), std::runtime_error);
    ring.clear();
}

}
