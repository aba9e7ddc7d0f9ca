/*
 * Pins down the exact label text that StringUtils produces, mostly at the edges where a unit, sign
 * or digit group appears or disappears. Tables hold the cases that differ only in input and
 * result; the others call the functions directly with the options under test.
 */
#include "game/core/StringUtils.h"

namespace {

TEST(StringUtilsTest, groupsThousands)
{
    // The smallest integer has no positive counterpart in 32 bits, so an implementation that
    // negates the number first would fail here.
    const struct {
        std::int32_t number;
        const char* text;
    } cases[]{{1234567, "1,234,567"}, {1000, "1,000"}, {1001, "1,001"}, {999, "999"}, {0, "0"},
        {-999, "-999"}, {-1234, "-1,234"}, {std::numeric_limits<std::int32_t>::min(), "-2,147,483,648"}};
    for (const auto& each : cases)
        EXPECT_EQ(StringUtils::delimitThousands(each.number, ","), each.text);
}

TEST(StringUtilsTest, formatsDuration)
{
    EXPECT_EQ(StringUtils::formatTime(3725), "01:02:05");
    // 90061 is one day, one hour, one minute and one second. The default format has no {0}, so the
    // day is not shown unless it is folded into the hours.
    EXPECT_EQ(StringUtils::formatTime(90061), "01:01:01");
    EXPECT_EQ(StringUtils::formatTime(90061, "{1}:{2}:{3}", true), "25:01:01");
    EXPECT_EQ(StringUtils::formatTime(90061, "{0}d {1}h"), "1d 01h");
    EXPECT_EQ(StringUtils::formatTime(18000, "{1}:{2}:{3}", false, true), "5:00:00");
    EXPECT_EQ(StringUtils::formatTime(59, "{1}:{2}:{3}", false, false, true), "00:59");
    // One day and 65 seconds leave an hour count of 0, which selects the short form. Folding the
    // day in makes it 24 and brings the hours back.
    EXPECT_EQ(StringUtils::formatTime(86465, "{1}:{2}:{3}", false, false, true), "01:05");
    EXPECT_EQ(StringUtils::formatTime(86465, "{1}:{2}:{3}", true, false, true), "24:01:05");
}

TEST(StringUtilsTest, shortFormatShowsTwoLargestUnits)
{
    // `chest` is the result with custom units, two spaces as separators and no padding.
    const struct {
        std::int32_t time;
        const char *usual, *chest;
    } cases[]{{3725, "1H:02M", "1H  2m"}, {3600, "1H", "1H"}, {125, "2M:05S", "2m  5sec"}, {120, "2M", "2m"},
        {45, "45S", "45sec"}, {0, "0S", "0sec"}, {90061, "25H:01M", "25H  1m"}, {3659, "1H", "1H"}};
    for (const auto& each : cases) {
        EXPECT_EQ(StringUtils::formatTimeShort(each.time), each.usual);
        EXPECT_EQ(StringUtils::formatTimeShort(each.time, {"H", "m", "m", "sec", "sec", "  ", "  ", "", ""}),
            each.chest);
    }
}

TEST(StringUtilsTest, substitutesPlaceholdersInOrder)
{
    EXPECT_EQ(StringUtils::substitute("{0}-{1}", std::vector<std::string>{"a", "b"}), "a-b");
    EXPECT_EQ(StringUtils::substitute("{0}{0}", 7), "77");
    // A placeholder without a value stays in the text.
    EXPECT_EQ(StringUtils::substitute("x{2}", 1), "x{2}");
    EXPECT_EQ(StringUtils::substitute("{0}", "{1}", "z"), "z");
    EXPECT_EQ(StringUtils::substitute("{0}", "{0}"), "{0}");
}

TEST(StringUtilsTest, spellsOutAndPadsNumbers)
{
    const struct {
        std::int32_t number;
        const char* text;
    } cases[]{{0, "zero"}, {13, "thirteen"}, {21, "twenty one"}, {40, "forty"}, {99, "ninety nine"},
        {100, "100"}, {-3, "-3"}};
    for (const auto& each : cases)
        EXPECT_EQ(StringUtils::numberToNounString(each.number), each.text);
    EXPECT_EQ(StringUtils::padWithZeroes(7, 3), "007");
    EXPECT_EQ(StringUtils::padWithZeroes(1234, 3), "1234");
}

TEST(StringUtilsTest, uppercasesAnyScript)
{
    EXPECT_EQ(StringUtils::upperCase("Can't connect. 7"), "CAN'T CONNECT. 7");
    // The sharp s has no single-character capital in this mapping, Chinese has no case, and the
    // stray byte must come through unchanged.
    EXPECT_EQ(StringUtils::upperCase("größe żółw привет 你好 \xff"), "GRÖßE ŻÓŁW ПРИВЕТ 你好 \xff");
}

TEST(StringUtilsTest, dateUsesZeroBasedMonth)
{
    std::tm date{};
    date.tm_year = 124;
    date.tm_mon = 2;
    date.tm_mday = 5;
    date.tm_hour = 9;
    date.tm_min = 7;
    date.tm_sec = 3;
    // A negative value lets mktime() work out whether daylight saving applies. Both conversions
    // use local time, so the result does not depend on the time zone.
    date.tm_isdst = -1;
    EXPECT_EQ(StringUtils::getDateString(std::int32_t(std::mktime(&date))), "2024.2.5_09-07-03");
}

}
