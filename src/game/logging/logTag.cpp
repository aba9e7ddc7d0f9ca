#include "game/logging/logTag.h"

#include "runtime/core/random.h"

#include <charconv>

std::string logTag()
{
    std::array<char, 8> text;
    const auto end =
        std::to_chars(text.data(), text.data() + text.size(), std::int32_t(randomDouble() * INT32_MAX), 36)
            .ptr;
    return {text.data(), end};
}
