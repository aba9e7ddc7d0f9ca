// The store's catalogue, read from the settings file.
#pragma once
#include "game/store/items/CashStoreItem.h"
#include "game/store/items/ChestStoreItem.h"
#include "game/store/items/PowerupPackStoreItem.h"

class StoreData : public Object {
public:
    /// Replaces the catalogue with the one in the settings file's root object.
    void deserializeSettingsData(const Value& settings);
    /// Replaces the catalogue with that of `other`.
    void takeCatalogue(const StoreData& other);

    /// The cash packs, smallest quantity first. The other lists keep the order of the settings file.
    const std::vector<Ref<CashStoreItem>>& cashItems() const { return cashItems_; }
    const std::vector<Ref<PowerupPackStoreItem>>& powerupItems() const { return powerupItems_; }
    const std::vector<Ref<ChestStoreItem>>& chestItems() const { return chestItems_; }
    /// All items priced in real money.
    const std::vector<Ref<StoreItemBase>>& allPremiumItems() const { return allPremiumItems_; }

    bool isCashItem(std::string_view itemId) const;
    /// Searches this catalogue and the offers. Returns null for an unknown or empty id.
    StoreItemBase* findItemByItemId(std::string_view itemId) const;
    /// Returns the item as it was when the player paid for it, even if it has since been changed or removed. `settings`
    /// is the JSON text of its StoreItemBase::settings. If that is empty, returns the current item.
    static Ref<StoreItemBase> findBoughtItem(std::string_view itemId, const std::string& settings);

    /// How many purchases failed for lack of money in quick succession. ShowNoMoneyPopup counts them, and opens the
    /// store after several. Reloading the catalogue keeps the count.
    int noMoneyRepeat = 0;

private:
    std::vector<Ref<CashStoreItem>> cashItems_;
    std::vector<Ref<PowerupPackStoreItem>> powerupItems_;
    std::vector<Ref<ChestStoreItem>> chestItems_;
    std::vector<Ref<StoreItemBase>> allPremiumItems_;
};
