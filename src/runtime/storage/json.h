// JSON parsing and serialization.
#pragma once
#include "runtime/storage/Value.h"

/// Throws std::runtime_error if the text is malformed or exceeds the size or depth limit.
Value parseJson(std::string_view text);

/// Returns an absent value instead of throwing.
Value tryParseJson(std::string_view text);

/// Writes compact JSON. Absent members are omitted; NaN, dates and bytes become null.
std::string jsonText(const Value& value);
