// The store's premium chest.
#pragma once
#include "game/store/items/StoreItemBase.h"

class ChestStoreItem : public StoreItemBase {
public:
    /// `raw` is the chest's entry in the settings file.
    explicit ChestStoreItem(const Value& raw);

    std::string title() const override { return "a premium chest"; }
    std::int32_t totalQuantity() const override { return 1; }
    bool canBeGranted() const override;
};
