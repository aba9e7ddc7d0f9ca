#include "game/store/items/StoreItemBase.h"

#include "runtime/core/numbers.h"

StoreItemBase::StoreItemBase(const Value& raw, std::int32_t priceType)
    : itemId_(raw["itemId"].toText()), price_{priceType, raw["price"].toNumber()}
{
}

std::int32_t StoreItemBase::readPriceType(const Value& raw, std::int32_t otherwise)
{
    std::string text = raw["priceType"].toText();
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text == "cash" ? protocol::CASH : text == "real" ? protocol::REAL : otherwise;
}

std::int32_t StoreItemBase::value() const
{
    return toInt32(std::floor(price() + 0.5));
}

std::string StoreItemBase::priceText() const
{
    if (priceType() != protocol::REAL)
        return numberText(price());
    char text[64];
    std::snprintf(text, sizeof text, "%.2f USD", price());
    return text;
}

const char* bonusBadgeTexture(std::uint32_t percentBonus)
{
    return percentBonus > 50 ? "store/badge_red"
        : percentBonus > 30  ? "store/badge_blue"
                             : "store/badge_green";
}
