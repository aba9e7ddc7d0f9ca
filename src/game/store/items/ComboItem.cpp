#include "game/store/items/ComboItem.h"

#include "game/models/offers/CustomOfferManager.h"
#include "runtime/core/numbers.h"

namespace {

const char* percentBadge(std::string_view color)
{
    return color == "PINK"  ? "offers/badge_pink"
        : color == "PURPLE" ? "offers/badge_purple"
                            : "offers/badge_red";
}

const char* priceLabel(std::string_view color)
{
    return color == "YELLOW" ? "offers/label_yellow"
        : color == "RED"     ? "offers/label_red"
                             : "offers/label_blue";
}

Color colorOr(std::int64_t value, Color otherwise)
{
    return Color(value) != 0 ? Color(value) : otherwise;
}

}

void ComboItem::parseCustomOfferMessage(const protocol::CustomOfferMessage& message)
{
    for (const protocol::CommodityItemMessage& item : message.items())
        items_.emplace_back(item.type(), std::int32_t(item.quantity()));
    itemId_ = CustomOfferManager::getCustomOfferId(message);
    value_ = toInt32(message.price());
    price_ = numberText(message.price_with_sale());
    valueLabel_ = numberText(message.price());
    title = message.title();
    salePersent = toUint32(message.sale_percents());
    badgeTexture = percentBadge(message.percent_badge_color());
    priceTexture = priceLabel(message.badge_color());
    percentTextColor = colorOr(message.percent_text_color(), WHITE);
    priceTextBorderColor = colorOr(message.price_text_border_color(), DEFAULT_BORDER_COLOR);
    priceTextColor = colorOr(message.price_text_color(), WHITE);
    isCustomOffer = true;
}
