// sosTrace("Load failed", path, SOSLog::ERROR) writes a line to the log. "SOS" in a name only means that it belongs to
// the log.
#pragma once
#include "game/logging/SOSLog.h"
#include "runtime/core/numbers.h"
#include "runtime/storage/Value.h"

namespace detail {

/// One argument of sosTrace() as text. Its kind determines what separates it from the next one.
struct LogArgument {
    enum Kind { missing, object, value } kind;
    std::string text; // includes the line breaks around an object

    LogArgument(std::nullptr_t) : kind(missing), text("null") { }

    LogArgument(std::string_view value) : kind(LogArgument::value), text(value) { }

    LogArgument(const std::string& value) : kind(LogArgument::value), text(value) { }

    LogArgument(const char* value) : kind(value ? LogArgument::value : missing), text(value ? value : "null")
    {
    }

    LogArgument(bool value) : kind(LogArgument::value), text(value ? "true" : "false") { }

    template <std::integral Number>
    LogArgument(Number number) : kind(value), text(std::to_string(number))
    {
    }

    LogArgument(double number) : kind(value), text(numberText(number)) { }

    /// Accepts any object with toString().
    template <class T>
        requires requires(const T& object) { object.toString(); }
    LogArgument(const T* target)
        : kind(target ? object : missing), text(target ? "\n" + target->toString() + "\n" : "null")
    {
    }

    LogArgument(const Value& target);
};

void trace(std::vector<LogArgument> arguments);
}

/// Joins the arguments into one log entry, in which each object has lines of its own. If the last argument is the name
/// of a level, it sets the level of the entry; the default is "SYSTEM".
template <class... Arguments>
void sosTrace(const Arguments&... arguments)
{
    detail::trace({detail::LogArgument(arguments)...});
}
