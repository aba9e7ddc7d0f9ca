// The log of this run: its last lines in memory, for reports and for the log page.
#pragma once
#include <deque>

struct SOSLogItem {
    std::int32_t time = 0; // milliseconds since the process started
    std::string message; // begins with the session id
    std::string_view type; // the level
};

class SOSLog {
public:
    static constexpr std::string_view SYSTEM = "SYSTEM";
    static constexpr std::string_view DEBUG = "DEBUG";
    static constexpr std::string_view INFO = "INFO";
    static constexpr std::string_view WARNING = "WARNING";
    static constexpr std::string_view ERROR = "ERROR";
    static constexpr std::string_view FATAL = "FATAL";
    static constexpr std::string_view TRACE = "TRACE";
    static constexpr std::string_view FINER = "FINER";

    static constexpr std::size_t LOG_MESSAGE_LIMIT = 4000;

    static void add(std::string_view text, std::string_view level = SYSTEM);
    /// Oldest first.
    static const std::deque<SOSLogItem>& logMessages();

    /// Two or three letters that mark the lines of this run, drawn once.
    static const std::string& sessionID();
    /// The level of that name, or none.
    static std::optional<std::string_view> level(std::string_view name);
};
