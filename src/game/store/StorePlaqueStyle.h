// The colours of a product tile (plaque) in the store, read from the settings file.
#pragma once
#include "runtime/drawing/Color.h"

class Value;

struct StorePlaqueStyle {
    StorePlaqueStyle() = default;
    /// Parses three hexadecimal texts such as "935BEE". With fewer, all colours stay black.
    explicit StorePlaqueStyle(const Value& raw);

    Color backgroundColor = 0, foregroundColor = 0, labelColor = 0;
};
