#include "game/features/devtools/DevUtils.h"

#include "game/logging/sosTrace.h"
#include "runtime/core/shared.h"

namespace {

struct NextValuesCache : Object {
    std::map<std::string, std::size_t> indexById;
};

}

std::size_t DevUtils::nextIndex(const std::string& id, std::size_t count, std::size_t startIndex)
{
    const auto [entry, isNew] = shared<NextValuesCache>()->indexById.try_emplace(id, startIndex);
    if (!isNew && ++entry->second >= count)
        entry->second = 0;
    return entry->second;
}

void DevUtils::listRoomsAndItems()
{
    sosTrace("Serialized room info : \n{}");
}
