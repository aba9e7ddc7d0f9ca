// AMF3, the binary format of the client data and of several local files.
#pragma once
#include "runtime/storage/Value.h"

/// Reads the first value and ignores the rest. Throws std::runtime_error if the data is malformed, exceeds the size or
/// depth limit, or uses an unsupported type.
Value readAmf(std::string_view bytes);

/// Lists and objects that occur several times are written as references, so they stay shared after reading.
std::string writeAmf(const Value& value);
