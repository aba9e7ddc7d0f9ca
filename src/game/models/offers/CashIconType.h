// The images of a cash reward, chosen by its amount.
#pragma once
#include "game/models/economy/ValueDataTable.h"
#include "runtime/drawing/Texture.h"

struct CashIconType {
    /// From the smallest amount to the largest: cards with two or four notes, a case, a bag and a safe full of money.
    static constexpr int CARD_2 = 0, CARD_4 = 1, CASE = 2, BAG = 3, SAFE = 4;

    /// Parses up to five comma-separated numbers: the largest amount of cash for each type. Returns nullopt if the text
    /// has no valid number.
    static std::optional<ValueDataTable> parseFromString(std::string_view raw);
    static ValueDataTable defaultTable();

    /// Returns the image for a reward in an offer pack. An unknown type gives the empty texture.
    static Texture textureByType(int type);
    /// Returns the image for the reward of a quest.
    static Texture questAwardTextureByType(int type);
    /// A big image is centred in a pack instead of being tilted like a card.
    static bool isBigImage(int type) { return type == CASE || type == BAG || type == SAFE; }
};
