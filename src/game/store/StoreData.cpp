#include "game/store/StoreData.h"

#include "game/GameManager.h"
#include "game/logging/sosTrace.h"
#include "game/models/offers/OfferManager.h"
#include "runtime/storage/json.h"

namespace {

template <class Item>
Item* find(const std::vector<Ref<Item>>& items, std::string_view itemId)
{
    const auto found =
        std::ranges::find_if(items, [itemId](const auto& item) { return item->itemId() == itemId; });
    return found == items.end() ? nullptr : found->get();
}

}

void StoreData::deserializeSettingsData(const Value& settings)
{
    cashItems_.clear();
    powerupItems_.clear();
    chestItems_.clear();
    allPremiumItems_.clear();
    const auto read = [this, &settings]<class Item>(std::vector<Ref<Item>>& items, std::string_view key) {
        for (const Value& raw : settings[key].values()) {
            items.push_back(make<Item>(raw));
            items.back()->settings = Value::object({{std::string(key), Value::list({raw})}});
            if (!items.back()->hasPriceAndContents())
                sosTrace("The store item " + items.back()->itemId()
                        + " is not sold, because its price or quantity is invalid",
                    SOSLog::ERROR);
            if (items.back()->priceType() == protocol::REAL)
                allPremiumItems_.push_back(items.back());
        }
    };
    read(cashItems_, "cashItems");
    read(powerupItems_, "powerupItems");
    read(chestItems_, "chestItems");
    std::ranges::stable_sort(cashItems_, {}, [](const auto& item) { return item->quantity(); });
}

void StoreData::takeCatalogue(const StoreData& other)
{
    cashItems_ = other.cashItems_;
    powerupItems_ = other.powerupItems_;
    chestItems_ = other.chestItems_;
    allPremiumItems_ = other.allPremiumItems_;
}

bool StoreData::isCashItem(std::string_view itemId) const
{
    return !itemId.empty() && find(cashItems_, itemId);
}

StoreItemBase* StoreData::findItemByItemId(std::string_view itemId) const
{
    if (itemId.empty())
        return nullptr;
    if (StoreItemBase* item = find(cashItems_, itemId))
        return item;
    if (StoreItemBase* item = find(powerupItems_, itemId))
        return item;
    if (StoreItemBase* item = find(chestItems_, itemId))
        return item;
    return gameManager()->offerManager()->getOfferStoreItemById(itemId);
}

Ref<StoreItemBase> StoreData::findBoughtItem(std::string_view itemId, const std::string& settings)
{
    StoreItemBase* current = gameManager()->storeData()->findItemByItemId(itemId);
    const Value file = tryParseJson(settings);
    if (!file.isPresent() || (current && jsonText(current->settings) == settings))
        return current;
    if (file.has(OfferItem::SETTINGS_KEY))
        return gameManager()->offerManager()->restoreStoreItem(file, itemId);
    const auto old = make<StoreData>();
    old->deserializeSettingsData(file);
    return old->findItemByItemId(itemId);
}
