// The colours of a product tile (plaque) in the store, read from the settings file.
#pragma once
#include "runtime/drawing/Color.h"

class Value;

struct StorePlaqueStyle {
    StorePlaqueStyle() = default;
    /// Parses a list of three hexadecimal texts such as "935BEE", in the order of the fields below. With fewer, all
    /// colours stay black.
    explicit StorePlaqueStyle(const Value& raw);

    // The colours of the tile's frame, of the panel inside it and of the text
    Color backgroundColor = 0, foregroundColor = 0, labelColor = 0;
};
