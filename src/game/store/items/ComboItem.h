// The store item of a custom offer, and how its price and discount are displayed. The server defines the custom offers
// (see CustomOfferManager), and the settings file defines all other offers (see OfferManager).
#pragma once
#include "game/models/offers/OfferItemData.h"
#include "game/store/items/IStoreItem.h"
#include "runtime/core/Object.h"
#include "runtime/drawing/Color.h"

class ComboItem : public Object, public IStoreItem {
public:
    void parseCustomOfferMessage(const protocol::CustomOfferMessage& message);

    const std::string& itemId() const override { return itemId_; }
    /// The full price, truncated to a whole number.
    std::int32_t value() const override { return value_; }
    std::int32_t totalQuantity() const override { return 0; }
    /// The sale price.
    const std::string& price() const { return price_; }
    /// The full price.
    const std::string& valueLabel() const { return valueLabel_; }
    const std::vector<OfferItemData>& items() const { return items_; }

    std::string title;
    std::uint32_t salePersent = 0; // the discount in percent
    /// The names of the background textures of the discount and of the price.
    std::string badgeTexture, priceTexture;
    Color percentTextColor = WHITE, priceTextBorderColor = DEFAULT_BORDER_COLOR, priceTextColor = WHITE;
    bool isCustomOffer = false; // false only until parseCustomOfferMessage() is called

private:
    static constexpr Color DEFAULT_BORDER_COLOR = 0x007ad0;

    std::string itemId_, price_, valueLabel_;
    std::int32_t value_ = 0;
    std::vector<OfferItemData> items_;
};
