// AMF3, the published binary form in which the player's data is saved.
#pragma once
#include "runtime/storage/Value.h"

/// Takes the first value and leaves the rest. Throws std::runtime_error when the bytes are damaged, larger or
/// deeper than any of ours, or hold what saved data never does.
Value readAmf(std::string_view bytes);

/// Lists and objects that stand in several places are written once, so they are still shared when read back.
std::string writeAmf(const Value& value);
