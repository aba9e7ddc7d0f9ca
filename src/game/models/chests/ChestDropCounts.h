// How many prizes of each kind a type of chest can hold: a minimum and a maximum, shown as a range such as "1-4".
#pragma once

struct ChestDropCounts {
    struct Range {
        std::int32_t min = 0;
        std::int32_t max = 0;

        /// `spacers` puts spaces around the dash.
        std::string toString(bool spacers = false) const;
    };

    ChestDropCounts() = default;
    explicit ChestDropCounts(const protocol::ChestDropMessage& drops);

    Range cash, powerups, collections, customizers;
};
