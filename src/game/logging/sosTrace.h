// sosTrace("Load failed", path, SOSLog::ERROR) writes a line to the log.
#pragma once
#include "game/logging/SOSLog.h"
#include "runtime/core/numbers.h"
#include "runtime/storage/Value.h"

namespace detail {

/// One thing to be logged, as text, and how it stands between the others.
struct Traced {
    enum Kind { absent, object, value } kind;
    std::string text; // of an object with its line ends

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

    /// An object that can say what it is.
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

/// Joins its arguments. A last one that names a level sets the line's level, else it is "SYSTEM".
template <class... Things>
void sosTrace(const Things&... things)
{
    detail::trace({detail::Traced(things)...});
}
