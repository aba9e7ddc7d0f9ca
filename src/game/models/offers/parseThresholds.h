// Parses the threshold tables with which an offer chooses its badge colour and its cash icons.
#pragma once
#include "game/models/economy/ValueDataTable.h"

/// The number at position i of a comma-separated text becomes the threshold of kind i. Entries beyond `kindCount` and
/// entries that are not numbers are ignored. Returns nothing if no threshold is left.
std::optional<ValueDataTable> parseThresholds(std::string_view raw, std::size_t kindCount);
