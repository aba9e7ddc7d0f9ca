#include "game/core/DelayCallUtils.h"

#include "runtime/core/Clock.h"
#include "runtime/core/shared.h"

namespace {

struct Bundles : Object {
    std::map<std::string, std::vector<ClockId>> ids;
};

std::map<std::string, std::vector<ClockId>>& bundles()
{
    return shared<Bundles>()->ids;
}

}

void DelayCallUtils::add(ClockId id, const std::string& bundle)
{
    bundles()[bundle].push_back(id);
}

void DelayCallUtils::cleanBundle(const std::string& bundle)
{
    const auto found = bundles().extract(bundle);
    if (found.empty())
        return;
    for (const ClockId id : found.mapped())
        animationClock.cancel(id);
}

void DelayCallUtils::cleanAll()
{
    while (!bundles().empty())
        cleanBundle(std::string(bundles().begin()->first));
}
