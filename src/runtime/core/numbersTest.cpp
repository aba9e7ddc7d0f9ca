#include "runtime/core/numbers.h"

#include "runtime/core/random.h"
#include "runtime/core/safePath.h"

namespace {

TEST(NumbersTest, wrapToThirtyTwoBits)
{
    struct Case {
        double number;
        std::int32_t asSigned;
        std::uint32_t asUnsigned;
    };
    for (const auto& [number, asSigned, asUnsigned] : {Case{1.9, 1, 1}, {-1.9, -1, 4294967295},
             {4294967296, 0, 0}, {2147483648, std::numeric_limits<std::int32_t>::min(), 2147483648},
             {NAN, 0, 0}, {INFINITY, 0, 0}, {1e300, 0, 0}, {-4294967297, -1, 4294967295}}) {
        EXPECT_EQ(toInt32(number), asSigned) << number;
        EXPECT_EQ(toUint32(number), asUnsigned) << number;
    }
}

TEST(NumbersTest, idsAndTimestampsKeepSixtyFourBits)
{
    for (const double number : {0.0, 4294967301.0, -5.0, 1798000000000.0, -9007199254740991.0})
        EXPECT_EQ(double(toInt64(number)), number);
    EXPECT_EQ(toUint64(-1.5), 18446744073709551615u);
    EXPECT_EQ(toUint64(18446744073709551616.0 * 3), 0);
    EXPECT_EQ(toUint64(NAN), 0);

    EXPECT_EQ(readId("18446744073709551615"), 18446744073709551615u);
    EXPECT_EQ(readId("0xfF"), 255);
    for (const char* bad : {"", "0x", "-1", " 1", "1.0", "12a", "18446744073709551616"})
        EXPECT_EQ(readId(bad), std::nullopt) << '"' << bad << '"';
}

TEST(NumbersTest, parsingIsLenientAndNeverThrows)
{
    struct Case {
        const char* text;
        std::string whole, leading;
    };
    for (const auto& [text, whole, leading] : {Case{"", "0", "NaN"}, {" 12 ", "12", "12"}, {"2x", "NaN", "2"},
             {"-1.5e2,7", "NaN", "-150"}, {"+3", "3", "3"}, {"inf", "NaN", "NaN"}, {".5", "0.5", "0.5"},
             {"x1", "NaN", "NaN"}, {"1e999", "Infinity", "Infinity"}, {"--1", "NaN", "NaN"}}) {
        EXPECT_EQ(numberText(toNumber(text)), whole) << '"' << text << '"';
        EXPECT_EQ(numberText(leadingNumber(text)), leading) << '"' << text << '"';
    }
}

TEST(NumbersTest, formattingIsShortestRoundTrip)
{
    EXPECT_EQ(numberText(4.99), "4.99");
    EXPECT_EQ(numberText(5), "5");
    EXPECT_EQ(numberText(-0.0), "0");
    EXPECT_EQ(numberText(0.1 + 0.2), "0.30000000000000004");
    EXPECT_EQ(numberText(1e20), "100000000000000000000");
    EXPECT_EQ(numberText(-1.5e-7), "-1.5e-7");
    EXPECT_EQ(numberText(1e-10), "1e-10");
}

TEST(NumbersTest, splitKeepsEmptyParts)
{
    EXPECT_EQ(split("", ','), std::vector<std::string>{});
    EXPECT_EQ(split("a,,b", ','), (std::vector<std::string>{"a", "", "b"}));
    EXPECT_EQ(split(",", ','), (std::vector<std::string>{"", ""}));
}

TEST(SafePathTest, rejectsPathsOutsideTheFolder)
{
    for (const char* good : {"images/a.png", "a..b/c", ".hidden"})
        EXPECT_EQ(safePath(good), good);
    EXPECT_EQ(safePath("cdn//./images/a.png"), "cdn/images/a.png");
    using namespace std::string_view_literals;
    for (const auto bad :
        {""sv, "/etc/passwd"sv, "a/../../b"sv, ".."sv, "a\\..\\b"sv, "c:/a"sv, "a\0b"sv, "."sv})
        EXPECT_EQ(safePath(bad), std::nullopt) << bad;
}

TEST(RandomTest, shuffleKeepsEveryElement)
{
    std::vector<int> list{1, 2, 3, 4, 5, 6, 7, 8};
    const std::vector<int> before = list;
    shuffle(list);
    EXPECT_TRUE(std::is_permutation(list.begin(), list.end(), before.begin()));

    randomSource = [] { return 0.999; };
    EXPECT_EQ(randomIndex(8), 7);
    randomSource = {};
}

TEST(ParkMillerTest, matchesTheReferenceSequence)
{
    ParkMiller one(1);
    double last = 0;
    for (int i = 0; i < 10000; ++i)
        last = one.next();
    EXPECT_EQ(last, 1043618065.0 / 2147483647) << "the check value of this generator";
    EXPECT_EQ(ParkMiller(0).next(), 0);
}

}
