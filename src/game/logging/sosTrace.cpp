#include "game/logging/sosTrace.h"

detail::Traced::Traced(const Value& target)
    : kind(target.isObject() || target.isList() ? object
              : target.isPresent()              ? value
                                                : absent)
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

void detail::trace(std::vector<Traced> things)
{
    std::string_view level = SOSLog::SYSTEM;
    if (!things.empty() && things.back().kind == Traced::value)
        if (const auto named = SOSLog::level(things.back().text)) {
            level = *named;
            things.pop_back();
        }
    std::string line;
    for (const Traced& each : things) {
        line += each.text;
        if (each.kind == Traced::value && &each != &things.back())
            line += ", ";
    }
    SOSLog::add(line, level);
}
