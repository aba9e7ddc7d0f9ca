// A pack of cash for real money.
#pragma once
#include "game/store/items/StoreItemBase.h"

class CashStoreItem : public StoreItemBase {
public:
    explicit CashStoreItem(const Value& raw);

    std::string title() const override;
    std::int32_t totalQuantity() const override { return std::int32_t(quantity_); }
    std::uint32_t quantity() const { return quantity_; }
    /// The quantity without the sale. It is shown struck through during a sale.
    std::uint32_t oldQuantity() const { return oldQuantity_; }
    /// True during a super sale (a sale of the whole store, see Settings), if the quantity differs from the old one.
    bool hasSale() const;
    /// The extra cash in percent, which is already part of quantity(). A badge shows it while the pack is on sale.
    std::uint32_t percentBonus() const { return percentBonus_; }
    /// If true, the store shows the old quantity and the badge with percentBonus() even if hasSale() returns false.
    bool showSaleBadge() const { return showSaleBadge_; }
    /// The texture of the badge that shows percentBonus(). Its colour depends on the percentage.
    const char* badgeTexture() const { return bonusBadgeTexture(percentBonus_); }

private:
    std::uint32_t quantity_, oldQuantity_, percentBonus_;
    bool showSaleBadge_;
};
