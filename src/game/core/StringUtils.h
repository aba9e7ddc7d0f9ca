// Formats numbers, durations and placeholder strings for labels.
#pragma once
#include "runtime/core/numbers.h"

namespace detail {

/// Returns the text that replaces a placeholder.
inline std::string shown(std::string_view text)
{
    return std::string(text);
}

template <class Number>
    requires std::is_arithmetic_v<Number>
std::string shown(Number number)
{
    return numberText(double(number));
}

}

/// All times are whole seconds.
struct StringUtils {
    /// "1,234,567"
    static std::string delimitThousands(std::int32_t number, std::string_view delimiter);

    /// Formats a duration. The placeholders {0} to {3} run from the largest unit (days) to the smallest (seconds).
    /// `dayToHours` folds whole days into the hour count. `hoursWithoutZero` omits the hours' leading zero.
    /// `hideHoursWhenZero` ignores `format` and returns "MM:SS" if the hour count is 0.
    static std::string formatTime(std::int32_t time, const std::string& format = "{1}:{2}:{3}",
        bool dayToHours = false, bool hoursWithoutZero = false, bool hideHoursWhenZero = false);

    /// The texts that formatTimeShort() adds to the numbers, by index:
    /// 0 after the hours
    /// 1 after the minutes, if there are hours
    /// 2 after the minutes, if there are no hours
    /// 3 after the seconds, if there are minutes
    /// 4 after the seconds, if there are no minutes
    /// 5 between hours and minutes
    /// 6 between minutes and seconds
    /// 7 before minutes below 10, if there are hours
    /// 8 before seconds below 10, if there are minutes
    using ShortTime = std::array<std::string_view, 9>;

    /// Formats the two largest units: "1H:02M", "2M:05S" or "45S".
    static std::string formatTimeShort(
        std::int32_t time, const ShortTime& format = {"H", "M", "M", "S", "S", ":", ":", "0", "0"});

    /// Replaces {0}, {1} and so on with the values, in that order.
    static std::string substitute(std::string text, const std::vector<std::string>& values);

    template <class... Values>
    static std::string substitute(std::string text, const Values&... values)
    {
        return substitute(std::move(text), std::vector<std::string>{detail::shown(values)...});
    }

    /// Converts to uppercase, including non-Latin scripts.
    static std::string upperCase(std::string_view text);

    static std::string padWithZeroes(std::int32_t number, std::size_t minimumLength);

    /// Formats a Unix timestamp as local time. The month counts from 0, so "2026.0.31_18-05-00" is in January.
    static std::string getDateString(std::int32_t time);

    /// Spells out 0 to 99 ("twenty one"); other numbers are returned as digits.
    static std::string numberToNounString(std::int32_t number);
};
