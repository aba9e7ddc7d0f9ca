// Numbers, times and texts with gaps, as labels show them.
#pragma once
#include "runtime/core/numbers.h"

namespace detail {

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

    /// {0} stands for the days, {1} the hours, {2} the minutes and {3} the seconds. With `dayToHours` the days count
    /// as hours; with `hideHoursWhenZero` the last hour shows as "59:59" in any format.
    static std::string formatTime(std::int32_t time, const std::string& format = "{1}:{2}:{3}",
        bool dayToHours = false, bool hoursWithoutZero = false, bool hideHoursWhenZero = false);

    /// The units after the hours, the minutes that follow them, the first minutes, the seconds that follow them and
    /// the only seconds; what stands before such minutes and seconds; and what fills them up to two digits.
    using ShortTime = std::array<std::string_view, 9>;

    /// The two largest parts: "1H:02M", "2M:05S" or "45S".
    static std::string formatTimeShort(
        std::int32_t time, const ShortTime& format = {"H", "M", "M", "S", "S", ":", ":", "0", "0"});

    /// Puts the first value where the text says {0}, the second for {1} and so on.
    static std::string substitute(std::string text, const std::vector<std::string>& values);

    template <class... Values>
    static std::string substitute(std::string text, const Values&... values)
    {
        return substitute(std::move(text), std::vector<std::string>{detail::shown(values)...});
    }

    /// In capital letters, those of other scripts too.
    static std::string upperCase(std::string_view text);

    static std::string padWithZeroes(std::int32_t number, std::size_t minimumLength);

    /// The local time of a second since 1970. The month counts from 0.
    static std::string getDateString(std::int32_t time);

    /// "twenty one"; from 100 on, and below 0, digits.
    static std::string numberToNounString(std::int32_t number);
};
