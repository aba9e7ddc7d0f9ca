// A tile (plaque) on the store's cash tab that sells one cash pack. It shows the quantity, an image and the
// price and, during a sale, the old quantity struck through.
#pragma once
#include "game/store/items/CashStoreItem.h"
#include "runtime/controls/Layout.h"
#include "runtime/display/View.h"

class BonusBadge;

/// A press anywhere on the plaque starts the purchase.
class CashStorePlaque : public View {
public:
    ~CashStorePlaque() override;

    CashStoreItem* storeItem() const { return storeItem_; }
    void animateAppearance(double delay);

protected:
    /// `size` is in design pixels. `index` is the position on the tab, 0 to 5. It selects the
    /// image, and the colours if the settings file sets any. Otherwise the plaque is blue.
    CashStorePlaque(CashStoreItem* storeItem, int index, Size size);

private:
    void addQuantity(Color color);
    void addSaleLook(Color color);
    void purchase();

    Ref<CashStoreItem> storeItem_;
    Size size_;
    Ref<View> quantityLabel_, priceButton_, icon_;
    Ref<View> saleLabel_, strikeThrough_; // in the sale look only
    Ref<BonusBadge> badge_;
};

/// A plaque of the top row. It is blue by default.
class SmallBlueItem : public CashStorePlaque {
public:
    SmallBlueItem(CashStoreItem* storeItem, int index) : CashStorePlaque(storeItem, index, {273, 229}) { }
};

/// A taller plaque of the bottom row. It is blue by default.
class BigBlueItem : public CashStorePlaque {
public:
    BigBlueItem(CashStoreItem* storeItem, int index) : CashStorePlaque(storeItem, index, {273, 329}) { }
};
