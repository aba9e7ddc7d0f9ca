// Parses the threshold tables with which an offer chooses its badge colour and its cash icons.
#pragma once
#include "game/models/economy/ValueDataTable.h"

/// Parses comma-separated numbers into a table that maps each number (a threshold) to its index in the list,
/// which identifies a colour or icon. Ignores non-numeric entries and those beyond the first `kindCount`.
/// Returns nullopt if there is no valid entry.
std::optional<ValueDataTable> parseThresholds(std::string_view raw, std::size_t kindCount);
