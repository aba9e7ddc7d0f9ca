/*
 * Keeps the latest lines of the run in memory, each prefixed with one random session id. Beyond
 * the limit of 4000, add drops the oldest lines.
 */
#include "game/SOSLog.h"

#include "runtime/core/random.h"
#include "runtime/core/time.h"

#include <charconv>

namespace {

// Lines are written from the first moment of the program to the last, so the log is never destroyed.
std::deque<SOSLogItem>& messages()
{
    static auto& all = *new std::deque<SOSLogItem>;
    return all;
}

std::string drawSessionID()
{
    std::array<char, 8> text;
    // Base 36 keeps the id short: 1000 becomes "rs", and from 1296, which is "100", it has three
    // characters.
    const auto end =
        std::to_chars(text.data(), text.data() + text.size(), int(chance() * 8999 + 1000), 36).ptr;
    return {text.data(), end};
}

}

const std::string& SOSLog::sessionID()
{
    static const auto& id = *new std::string(drawSessionID());
    return id;
}

const std::deque<SOSLogItem>& SOSLog::logMessages()
{
    return messages();
}

std::optional<std::string_view> SOSLog::level(std::string_view name)
{
    constexpr std::array all{SYSTEM, DEBUG, INFO, WARNING, ERROR, FATAL, TRACE, FINER};
    const auto found = std::ranges::find(all, name);
    return found == all.end() ? std::nullopt : std::optional(*found);
}

void SOSLog::add(std::string_view text, std::string_view level)
{
    // The level is stored as a view, so its text must outlive the log. The constants do, and
    // level() returns one of them.
    messages().push_back({std::int32_t(uptime()), sessionID() + ": " + std::string(text), level});
    while (messages().size() > LOG_MESSAGE_LIMIT)
        messages().pop_front();
}
