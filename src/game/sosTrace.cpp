#include "game/sosTrace.h"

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
        if (each.kind == Traced::object)
            line += "\n" + each.text + "\n";
        else
            line += each.text;
        if (each.kind == Traced::value && &each != &things.back())
            line += ", ";
    }
    SOSLog::add(line, level);
}
