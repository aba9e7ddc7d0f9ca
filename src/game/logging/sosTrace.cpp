#include "game/logging/sosTrace.h"

detail::LogArgument::LogArgument(const Value& target)
    : kind(target.isObject() || target.isList() ? object
              : target.isPresent()              ? value
                                                : missing)
{
    if (kind == object) {
        const std::string name = !target.className().empty() ? target.className()
            : target.isList()                                ? "Array"
                                                             : "Object";
        text = "\n[" + name + "]\n" + SOSLog::objectToString(target) + "\n[/" + name + "]";
    } else {
        text = kind == value ? target.toText() : "null";
    }
}

void detail::trace(std::vector<LogArgument> arguments)
{
    std::string_view level = SOSLog::SYSTEM;
    if (!arguments.empty() && arguments.back().kind == LogArgument::value)
        if (const auto named = SOSLog::level(arguments.back().text)) {
            level = *named;
            arguments.pop_back();
        }
    std::string line;
    for (const LogArgument& each : arguments) {
        line += each.text;
        if (each.kind == LogArgument::value && &each != &arguments.back())
            line += ", ";
    }
    SOSLog::add(line, level);
}
