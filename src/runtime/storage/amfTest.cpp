#include "runtime/storage/amf.h"

#include "runtime/storage/json.h"

#include <sstream>

namespace {

std::string fromHex(const std::string& digits)
{
    std::istringstream in(digits);
    in >> std::hex;
    std::string bytes;
    for (int byte; in >> byte;)
        bytes += char(byte);
    return bytes;
}

TEST(AmfTest, matchesReferenceEncodings)
{
    const std::pair<const char*, const char*> cases[]{
        {"01", "null"}, {"02", "false"}, {"03", "true"}, {"04 00", "0"}, {"04 7F", "127"},
        {"04 81 00", "128"}, {"04 FF 7F", "16383"}, {"04 81 80 00", "16384"}, {"04 FF FF 7F", "2097151"},
        {"04 80 C0 80 00", "2097152"}, {"04 BF FF FF FF", "268435455"},
        {"05 41 B0 00 00 00 00 00 00", "268435456"}, {"04 FF FF FF FF", "-1"},
        {"04 C0 80 80 00", "-268435456"}, {"05 3F F8 00 00 00 00 00 00", "1.5"}, {"06 01", R"("")"},
        {"06 05 C3 A9", R"("é")"}, {"09 01 01", "[]"}, {"0A 0B 01 01", "{}"},
        {"0A 0B 01 03 61 04 01 03 62 06 00 01", R"({"a":1,"b":"a"})"}, // the second "a" is a string reference
        {"09 05 01 0A 0B 01 03 61 03 01 0A 01 00 02 01", R"([{"a":true},{"a":false}])"}, // shared traits
    };
    for (const auto& [digits, text] : cases) {
        EXPECT_EQ(jsonText(readAmf(fromHex(digits))), text) << digits;
        EXPECT_EQ(writeAmf(parseJson(text)), fromHex(digits)) << text;
    }
}

TEST(AmfTest, roundTripsClassesDatesAndReferences)
{
    Value entry = Value::object({{"path", "720/a.png"}, {"timestamp", 78}});
    entry.setClassName("AssetIndexEntry");
    Value other = Value::object({{"path", "720/b.png"}, {"timestamp", 79}});
    other.setClassName("AssetIndexEntry");
    Value list = Value::list({1, {}});
    list.set("name", "x");
    const Value all =
        Value::object({{"first", entry}, {"again", entry}, {"second", other}, {"when", Value::date(1e12)},
            {"bytes", Value::bytes(std::string("\0\xff", 2))}, {"list", list}, {"same", list}});
    const Value back = readAmf(writeAmf(all));
    EXPECT_EQ(back["first"].className(), "AssetIndexEntry");
    EXPECT_EQ(back["second"]["path"].toText(), "720/b.png");
    EXPECT_EQ(back["when"].kind(), Value::Kind::date);
    EXPECT_EQ(back["when"].toNumber(), 1e12);
    EXPECT_EQ(back["bytes"], Value::bytes(std::string("\0\xff", 2)));
    EXPECT_EQ(back["list"]["name"], Value("x"));
    EXPECT_TRUE(back["list"][1].isAbsent());
    EXPECT_TRUE(back["first"] == back["again"] && back["list"] == back["same"])
        << "shared values stay shared";
    EXPECT_EQ(back.members()[3].name, "when") << "members keep their order";
}

TEST(AmfTest, rejectsMalformedAndExplosiveInput)
{
    for (const char* digits : {"", "04", "04 FF FF FF", "05 00", "06 05 41", "06 02", "09 02", "09 00",
             "0A 01", "09 FF FF FF FF 01", "0A 0B 01 03 61", "0A FF FF FF F3 01", "0A 07 03 61", "0B 01",
             "11 01", "09 03 01 09 00" /* a list in itself */})
        EXPECT_THROW(readAmf(fromHex(digits)), std::runtime_error) << digits;
    std::string deep;
    for (int i = 0; i < 100'000; ++i)
        deep += fromHex("09 03 01");
    EXPECT_THROW(readAmf(deep), std::runtime_error);

    // Forty lists, each containing the previous one ten times.
    Value tower = Value::list({"x"});
    for (int i = 0; i < 40; ++i)
        tower = Value::list(std::vector<Value>(10, tower));
    const std::string bytes = writeAmf(tower);
    EXPECT_LT(bytes.size(), 2000U);
    EXPECT_THROW(readAmf(bytes), std::runtime_error);

    // 2000 objects of the same class, whose name has 100,000 characters.
    std::string objects = fromHex("09 9F 21 01 0A 03 8C 9A 41") + std::string(100'000, 'x');
    for (int i = 1; i < 2000; ++i)
        objects += fromHex("0A 01");
    EXPECT_THROW(readAmf(objects), std::runtime_error);
}

}
