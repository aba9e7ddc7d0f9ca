#include "game/models/collections/ICardData.h"

void ICardData::changeQuantity(int delta)
{
    setQuantity(quantity() + delta);
    if (delta < 0)
        setAwaitBurn(true);
}

const char* ICardData::rarityString() const
{
    switch (rarity()) {
    case protocol::NORMAL:
        return "NORMAL";
    case protocol::MAGIC:
        return "SILVER";
    case protocol::RARE:
        return "GOLD";
    default:
        return "unknown";
    }
}

const char* ICardData::rarityGlowBg() const
{
    switch (rarity()) {
    case protocol::MAGIC:
        return "cards/card_glow_blue";
    case protocol::RARE:
        return "cards/card_glow_gold";
    default:
        return "cards/card_glow_cian";
    }
}
