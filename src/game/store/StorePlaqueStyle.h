// The colours of a plaque in the store, where the settings dress it up.
#pragma once
#include "runtime/drawing/Color.h"

class Value;

struct StorePlaqueStyle {
    StorePlaqueStyle() = default;
    /// From three texts such as "935BEE"; fewer leave it black.
    explicit StorePlaqueStyle(const Value& raw);

    Color backgroundColor = 0, foregroundColor = 0, labelColor = 0;
};
