// A pack with a number of power-ups of each rarity. Their types are drawn at purchase.
#pragma once
#include "game/store/items/StoreItemBase.h"

class PowerupPackStoreItem : public StoreItemBase {
public:
    struct Quantities {
        std::uint32_t normal, magic, rare;
        bool operator==(const Quantities&) const = default;
    };

    explicit PowerupPackStoreItem(const Value& raw);

    /// The id of the store drop table that the power-ups are drawn from.
    const std::string& dropTableItemID() const { return dropTableItemID_; }
    std::string title() const override { return std::to_string(totalQuantity()) + " power-ups"; }
    std::int32_t totalQuantity() const override;
    const Quantities& quantities() const { return quantities_; }
    /// Shown struck through during a sale.
    const Quantities& oldQuantities() const { return oldQuantities_; }
    /// True during a super sale (a sale of the whole store, see Settings), if any quantity differs from its old one.
    bool hasSale() const;
    /// The advertised bonus in percent, which selects the badge's colour. It does not change the quantities.
    std::uint32_t percentBonus() const { return percentBonus_; }
    /// Whether the badge with percentBonus() is shown even if hasSale() returns false.
    bool showSaleBadge() const { return showSaleBadge_; }
    const char* badgeTexture() const { return bonusBadgeTexture(percentBonus_); }

private:
    std::string dropTableItemID_;
    Quantities quantities_, oldQuantities_;
    std::uint32_t percentBonus_;
    bool showSaleBadge_;
};
