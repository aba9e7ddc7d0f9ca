// The minimum and maximum prize counts of a chest type, shown as ranges such as "1-4".
#pragma once

struct ChestDropCounts {
    struct Range {
        std::int32_t min = 0;
        std::int32_t max = 0;

        std::string toString(bool spacers = false) const;
    };

    ChestDropCounts() = default;
    explicit ChestDropCounts(const protocol::ChestDropMessage& drops);

    Range cash, powerups, collections, customizers;
};
