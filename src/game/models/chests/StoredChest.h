// A chest that was won outside a round, such as in the slot machine, and is stored to be opened later. It takes up
// none of the lobby's slots.
#pragma once
#include "runtime/storage/Value.h"

struct StoredChest {
    std::int32_t type; // protocol::ChestType
    std::int64_t time; // when it was won, in seconds of server time
    std::string source; // where it was won, such as "slotMachine"

    bool operator==(const StoredChest&) const = default;

    // The client data format: [[4, 1700000000, "slotMachine"], ...]
    static std::vector<StoredChest> parseFromRaw(const Value& list);
    static Value parseToRaw(const std::vector<StoredChest>& chests);
};
