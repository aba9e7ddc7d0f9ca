#include "game/analytics/randomWords.h"

#include "runtime/core/random.h"

#include <charconv>

std::string randomWords(int count)
{
    std::string text;
    for (int i = 0; i < count; ++i) {
        std::uint32_t word;
        std::memcpy(&word, secretBytes(sizeof word).data(), sizeof word);
        std::array<char, 8> digits;
        const auto end = std::to_chars(digits.data(), digits.data() + digits.size(), word, 16).ptr;
        text.append(digits.data(), end);
    }
    return text;
}
