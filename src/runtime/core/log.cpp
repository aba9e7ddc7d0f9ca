#include "runtime/core/log.h"

std::function<void(std::string_view, std::string_view)> logSink = [](std::string_view text,
                                                                      std::string_view level) {
    std::fprintf(stderr, "%.*s: %.*s\n", int(level.size()), level.data(), int(text.size()), text.data());
};

void logLine(std::string_view text, std::string_view level)
{
    logSink(text, level);
}
