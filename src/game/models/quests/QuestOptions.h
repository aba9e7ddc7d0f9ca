// The comma-separated options of a quest's objective. Most name a condition and then its value. For example, with
// "top,3" only bingos in the first three places count.
#pragma once
#include "runtime/core/numbers.h"

class QuestOptions {
public:
    explicit QuestOptions(std::string_view text = {}) : items_(split(text, ',')) { }

    bool empty() const { return items_.empty(); }
    /// A missing item is empty.
    std::string text(std::size_t index) const { return index < items_.size() ? items_[index] : ""; }
    /// A missing or non-numeric item is 0.
    std::int32_t number(std::size_t index) const { return toInt32(toNumber(text(index))); }

    bool hasCondition(std::string_view name) const { return !empty() && items_[0] == name; }
    /// The second item if the first is `condition`, else empty.
    std::string textFor(std::string_view condition) const { return hasCondition(condition) ? text(1) : ""; }
    /// The second item if the first is `condition`, else -1.
    std::int32_t numberFor(std::string_view condition) const
    {
        return hasCondition(condition) ? number(1) : -1;
    }

    /// The type of chest that counts for the objective; -1 for all types.
    std::int32_t chestType() const { return empty() ? -1 : number(0); }
    /// A round counts only if it is played with at least this many cards. Written as "min_cards,2" or just "2".
    /// With 0 or less, every round counts.
    std::int32_t minCards() const { return number(hasCondition("min_cards") ? 1 : 0); }

private:
    std::vector<std::string> items_;
};
