#include "game/models/chests/StoredChest.h"

std::vector<StoredChest> StoredChest::parseFromRaw(const Value& list)
{
    std::vector<StoredChest> chests;
    for (const Value& chest : list.values())
        chests.push_back({chest[0].toInt32(), std::int64_t(chest[1].toUint32()), chest[2].toText()});
    return chests;
}

Value StoredChest::parseToRaw(const std::vector<StoredChest>& chests)
{
    std::vector<Value> list;
    for (const StoredChest& chest : chests)
        list.push_back(Value::list({chest.type, double(chest.time), chest.source}));
    return Value::list(std::move(list));
}
