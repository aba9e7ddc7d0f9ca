// A won chest that is stored to be opened later.
#pragma once
#include "runtime/storage/Value.h"

struct StoredChest {
    std::int32_t type; // protocol::ChestType
    std::int64_t time; // seconds of the server's time
    std::string source;

    bool operator==(const StoredChest&) const = default;

    // The client data format: [[4, 1700000000, "slotMachine"], ...]
    static std::vector<StoredChest> parseFromRaw(const Value& list);
    static Value parseToRaw(const std::vector<StoredChest>& chests);
};
