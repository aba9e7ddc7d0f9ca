#include "runtime/core/numbers.h"

#include <charconv>

std::string numberText(double number)
{
    if (std::isnan(number))
        return "NaN";
    if (std::isinf(number))
        return number < 0 ? "-Infinity" : "Infinity";
    if (number == 0)
        return "0"; // including negative zero
    const double size = std::abs(number);
    const auto format =
        size >= 1e21 || size < 1e-6 ? std::chars_format::scientific : std::chars_format::fixed;
    std::array<char, 64> text;
    std::string result(
        text.data(), std::to_chars(text.data(), text.data() + text.size(), number, format).ptr);
    if (const std::size_t exponent = result.find("e-0"); exponent != std::string::npos)
        result.erase(exponent + 2, 1); // browsers write 1e-7
    return result;
}
