// The colours with which the settings file can tint a plaque in the store.
#pragma once
#include "runtime/drawing/Color.h"

class Value;

struct StorePlaqueStyle {
    StorePlaqueStyle() = default;
    /// Parses three hexadecimal texts such as "935BEE". With fewer, all colours stay black.
    explicit StorePlaqueStyle(const Value& raw);

    Color backgroundColor = 0, foregroundColor = 0, labelColor = 0;
};
