// The pictures of cash, by how much it is.
#pragma once
#include "runtime/drawing/Texture.h"

struct CashIconType {
    static constexpr int CARD_2 = 0, CARD_4 = 1, CASE = 2, BAG = 3, SAFE = 4;

    /// For what a quest pays.
    static Texture questAwardTextureByType(int type);
};
