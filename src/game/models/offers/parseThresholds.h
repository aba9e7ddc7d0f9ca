// Parses the threshold tables of offers. One table chooses the colour of the sale badge by the sale percent. Another
// one chooses the icon of a cash reward by its amount.
#pragma once
#include "game/models/economy/ValueDataTable.h"

/// Parses a comma-separated list of thresholds. The resulting table maps each threshold to its index in the list, which
/// is the number of a colour or icon. `kindCount` is how many colours or icons there are; further entries are ignored.
/// An entry that is not a number is left out of the table, but the entries after it keep their index. Returns nullopt
/// if the table would be empty.
std::optional<ValueDataTable> parseThresholds(std::string_view raw, std::size_t kindCount);
