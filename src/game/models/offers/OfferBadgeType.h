// The colours of sale badges, chosen by the sale percent.
#pragma once
#include "game/models/economy/ValueDataTable.h"
#include "runtime/drawing/Texture.h"

struct OfferBadgeType {
    static constexpr int ROUND_SAW_EDGE_GREEN = 0, ROUND_SAW_EDGE_PURPLE = 1, ROUND_SAW_EDGE_RED = 2;

    /// Parses comma-separated limits into a table that maps a sale percent to a badge type. With "60,75,100", the
    /// badge is green for a sale of up to 60 percent, purple for one of up to 75 percent, and red for a higher one.
    /// Returns nullopt if the text contains no number.
    static std::optional<ValueDataTable> parseFromString(std::string_view raw);
    static ValueDataTable defaultTable();

    // The textures are in the scratch card atlas, which the offers use too. An unknown type gives the empty texture.
    // The bordered texture has an outline.
    static Texture textureByType(int type);
    static Texture textureBorderedByType(int type);
};
