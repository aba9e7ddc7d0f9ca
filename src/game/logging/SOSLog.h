// The log of this run: its last lines in memory, for reports, for the log page and for viewers.
#pragma once
#include <deque>

class Value;

struct SOSLogItem {
    std::int32_t time = 0; // milliseconds since the process started
    std::string message; // begins with the session id
    std::string_view type; // the level
};

/// Gets each line as it is written.
class ITraceOutput {
public:
    virtual void traceMessage(const SOSLogItem& item) = 0;

protected:
    ~ITraceOutput() = default;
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
    /// How many there have been, with those that are forgotten.
    static std::size_t linesWritten();

    /// From now on no line shows this text: a password or a token. Short texts are no secrets.
    static void hide(const std::string& secret);

    /// A link that has called the game, as "offer_ref&token": its values are nobody's business.
    static std::string withoutValues(std::string_view link);

    /// Two or three letters that mark the lines of this run, drawn once.
    static const std::string& sessionID();
    /// The level of that name, or none.
    static std::optional<std::string_view> level(std::string_view name);

    /// A value with all that it holds, indented by one tab more than `depth`.
    static std::string objectToString(const Value& target, std::size_t depth = 0);

    // A viewer on a developer's machine, which shows the lines as they come. Other builds look for none.

    /// Leaves the viewer that there may be, and looks for one.
    static void connectTracer();
    static void disconnectTracer();
    /// After a time in the background.
    static void restore() { connectTracer(); }

    /// Set by the viewer's connection.
    static inline constinit ITraceOutput* output = nullptr;
};
