#include "game/models/collections/ICardData.h"

#include "runtime/core/addCounts.h"
#include "runtime/core/numbers.h"

BubblePage ICardData::baseBubbleContentClass() const
{
    return isCollectionCard() ? BubblePage::exchange : BubblePage::select;
}

int ICardData::burnableQuantity() const
{
    return defaultItem() ? 0 : std::max(0, quantity() - (isCollectionCard() ? 1 : 0));
}

int ICardData::dustFor(int copies) const
{
    return toInt32(copies * dustGain());
}

void ICardData::changeQuantity(int delta)
{
    setQuantity(addCounts(quantity(), delta));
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
