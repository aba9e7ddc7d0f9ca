// Searches recent lines of the game's log.
#pragma once
#include "game/logging/SOSLog.h"

/// Covers the lines written since its construction or the last forget().
class FreshLog {
public:
    void forget() { first_ = SOSLog::linesWritten(); }

    bool has(std::string_view text) const
    {
        const auto& lines = SOSLog::logMessages();
        const std::size_t fresh = std::min(SOSLog::linesWritten() - first_, lines.size());
        return std::any_of(lines.end() - std::ptrdiff_t(fresh), lines.end(),
            [text](const SOSLogItem& line) { return line.message.find(text) != std::string::npos; });
    }

private:
    std::size_t first_ = SOSLog::linesWritten();
};
