// sosTrace("Load failed", path, SOSLog::ERROR) writes a line to the log.
#pragma once
#include "game/logging/SOSLog.h"
#include "runtime/core/numbers.h"
#include "runtime/storage/Value.h"

namespace detail {

/// One log argument as text. Its kind determines the separator.
struct Traced {
    enum Kind { absent, object, value } kind;
    std::string text; // includes the surrounding newlines for an object

    Traced(std::nullptr_t) : kind(absent), text("null") { }

    Traced(std::string_view value) : kind(Traced::value), text(value) { }

    Traced(const std::string& value) : kind(Traced::value), text(value) { }

    Traced(const char* value) : kind(value ? Traced::value : absent), text(value ? value : "null") { }

    Traced(bool value) : kind(Traced::value), text(value ? "true" : "false") { }

    template <std::integral Number>
    Traced(Number number) : kind(value), text(std::to_string(number))
    {
    }

    Traced(double number) : kind(value), text(numberText(number)) { }

    /// Accepts any object with toString().
    template <class T>
        requires requires(const T& object) { object.toString(); }
    Traced(const T* target)
        : kind(target ? object : absent), text(target ? "\n" + target->toString() + "\n" : "null")
    {
    }

    Traced(const Value& target);
};

void trace(std::vector<Traced> things);
}

/// Joins the arguments into one line. If the last one is a level name, it sets the level; the default is "SYSTEM".
template <class... Things>
void sosTrace(const Things&... things)
{
    detail::trace({detail::Traced(things)...});
}
