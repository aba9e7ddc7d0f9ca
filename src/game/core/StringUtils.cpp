/*
 * Turns numbers, durations, timestamps and templates into label text. Both duration formatters
 * split their seconds with Duration. formatTime() and getDateString() then fill in placeholders
 * through substitute(), while formatTimeShort() appends its units directly. upperCase() walks
 * through UTF-8 one character at a time and encodes only the letters that change.
 */
#include "game/core/StringUtils.h"

#include "runtime/text/Markup.h"

#include <cwctype>

namespace {

struct Duration {
    std::int32_t days, hours, minutes, seconds;

    // Each remainder removes what the next larger unit already holds: 90061 seconds give 1 day, 25
    // % 24 = 1 hour, 1501 % 60 = 1 minute and 1 second.
    explicit Duration(std::int32_t time)
        : days(time / 86400), hours(time / 3600 % 24), minutes(time / 60 % 60), seconds(time % 60)
    {
    }
};

std::string twoDigits(std::int32_t number)
{
    return (number > 9 ? "" : "0") + std::to_string(number);
}

/// Appends as UTF-8. No uppercase letter needs more than three bytes.
void appendCharacter(std::string& text, char32_t character)
{
    if (character < 0x80) {
        text += char(character);
        return;
    }
    // The shift binds more tightly than the bitwise or. For U+017B, the lead byte is 0xc0 | 5 =
    // 0xc5 and the last byte is 0x80 | 0x3b = 0xbb.
    if (character < 0x800) {
        text += char(0xc0 | character >> 6);
    } else {
        // There is no four-byte form, so callers must keep characters above 0xffff away.
        text += char(0xe0 | character >> 12);
        text += char(0x80 | (character >> 6 & 0x3f));
    }
    text += char(0x80 | (character & 0x3f));
}

/// Prefixes a number below 10 with `padding`.
std::string padded(std::int32_t number, std::string_view padding)
{
    return (number > 9 ? "" : std::string(padding)) + std::to_string(number);
}

}

std::string StringUtils::delimitThousands(std::int32_t number, std::string_view delimiter)
{
    std::string text = std::to_string(number);
    const std::size_t first = number < 0 ? 1 : 0;
    // Working from the right keeps the positions still to come valid: 1234567 gets delimiters at 4
    // and then at 1. `first` keeps the minus sign from counting as a digit, so -999 stays whole.
    for (std::size_t at = text.size(); at > first + 3;)
        text.insert(at -= 3, delimiter);
    return text;
}

std::string StringUtils::formatTime(std::int32_t time, const std::string& format, bool dayToHours,
    bool hoursWithoutZero, bool hideHoursWhenZero)
{
    Duration parts(time);
    // This must come before the check for zero hours: 86465 seconds have 0 hours beside the day,
    // but 24 once it is folded in. {0} still receives the days.
    if (dayToHours)
        parts.hours += parts.days * 24;
    if (hideHoursWhenZero && parts.hours == 0)
        return twoDigits(parts.minutes) + ":" + twoDigits(parts.seconds);
    // The padded parts are passed as strings because a number would lose its leading zero.
    return substitute(format, parts.days,
        hoursWithoutZero ? std::to_string(parts.hours) : twoDigits(parts.hours), twoDigits(parts.minutes),
        twoDigits(parts.seconds));
}

std::string StringUtils::formatTimeShort(std::int32_t time, const ShortTime& format)
{
    // The names are bound by position, so their order must match the indexes documented for
    // ShortTime.
    const auto& [hourUnit, minuteUnitAfterHours, minuteUnit, secondUnitAfterMinutes, secondUnit,
        beforeMinutes, beforeSeconds, minutePadding, secondPadding] = format;
    const Duration parts(time);
    const std::int32_t hours = parts.hours + parts.days * 24;
    std::string text;
    if (hours != 0) {
        text.append(std::to_string(hours)).append(hourUnit);
        // Zero minutes are left out together with their separator, and seconds are dropped once
        // there are hours: 3659 seconds give "1H".
        if (parts.minutes != 0)
            text.append(beforeMinutes)
                .append(padded(parts.minutes, minutePadding))
                .append(minuteUnitAfterHours);
    } else if (parts.minutes != 0) {
        text.append(std::to_string(parts.minutes)).append(minuteUnit);
        if (parts.seconds != 0)
            text.append(beforeSeconds)
                .append(padded(parts.seconds, secondPadding))
                .append(secondUnitAfterMinutes);
    } else {
        // A duration of zero also ends here, so the text is never empty.
        text.append(std::to_string(parts.seconds)).append(secondUnit);
    }
    return text;
}

std::string StringUtils::substitute(std::string text, const std::vector<std::string>& values)
{
    for (std::size_t i = 0; i < values.size(); ++i) {
        const std::string placeholder = "{" + std::to_string(i) + "}";
        // The search resumes behind the inserted value; otherwise a value that contains its own
        // placeholder would be replaced forever. A later placeholder inside a value is still
        // filled in by its own round: "{0}" with "{1}" and "z" gives "z".
        for (std::size_t at = 0; (at = text.find(placeholder, at)) != std::string::npos;
            at += values[i].size())
            text.replace(at, placeholder.size(), values[i]);
    }
    return text;
}

std::string StringUtils::upperCase(std::string_view text)
{
    // Created once and kept for the whole run. It is null if the system lacks this locale, and the
    // text then keeps its case.
    static const locale_t utf8Locale = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string upper;
    while (!text.empty()) {
        std::string_view rest = text;
        const char32_t letter = takeCharacter(rest);
        const char32_t capital = utf8Locale ? char32_t(towupper_l(wint_t(letter), utf8Locale)) : letter;
        // Unchanged characters are copied as their source bytes, whose length is what
        // takeCharacter() removed from `rest`. This preserves bytes that are not valid UTF-8.
        // Capitals above 0xffff do not fit appendCharacter(), so those letters stay as they are.
        if (capital == letter || capital > 0xffff)
            upper += text.substr(0, text.size() - rest.size());
        else
            appendCharacter(upper, capital);
        text = rest;
    }
    return upper;
}

std::string StringUtils::padWithZeroes(std::int32_t number, std::size_t minimumLength)
{
    std::string text = std::to_string(number);
    if (text.size() < minimumLength)
        text.insert(0, minimumLength - text.size(), '0');
    return text;
}

std::string StringUtils::getDateString(std::int32_t time)
{
    const std::time_t seconds = time;
    std::tm date{};
    // Writes to the caller's structure rather than to a static buffer shared between threads.
    localtime_r(&seconds, &date);
    return substitute("{0}.{1}.{2}_{3}-{4}-{5}", date.tm_year + 1900, date.tm_mon, date.tm_mday,
        twoDigits(date.tm_hour), twoDigits(date.tm_min), twoDigits(date.tm_sec));
}

std::string StringUtils::numberToNounString(std::int32_t number)
{
    constexpr std::array upToNineteen{"zero", "one", "two", "three", "four", "five", "six", "seven", "eight",
        "nine", "ten", "eleven", "twelve", "thirteen", "fourteen", "fifteen", "sixteen", "seventeen",
        "eighteen", "nineteen"};
    constexpr std::array tens{"twenty", "thirty", "forty", "fifty", "sixty", "seventy", "eighty", "ninety"};
    if (number < 0 || number > 99)
        return std::to_string(number);
    if (number < 20)
        return upToNineteen[std::size_t(number)];
    // The table starts at twenty, hence the 2: 42 picks index 4 - 2 = 2, "forty", and the
    // remainder adds "two". A remainder of 0 adds nothing.
    std::string text = tens[std::size_t(number / 10 - 2)];
    if (number % 10 != 0)
        text.append(" ").append(upToNineteen[std::size_t(number % 10)]);
    return text;
}
