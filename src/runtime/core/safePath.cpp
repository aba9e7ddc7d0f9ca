#include "runtime/core/safePath.h"

#include "runtime/core/numbers.h"

std::optional<std::string> safePath(std::string_view name)
{
    const auto unsafe = [](char c) {
        return std::string_view("\\:").find(c) != std::string_view::npos || (c >= 0 && c < ' ');
    };
    if (name.starts_with('/') || std::ranges::any_of(name, unsafe))
        return {};
    std::string path;
    for (const std::string& part : split(name, '/')) {
        if (part == "..")
            return {};
        if (!part.empty() && part != ".")
            path += (path.empty() ? "" : "/") + part;
    }
    return path.empty() ? std::nullopt : std::optional(path);
}
