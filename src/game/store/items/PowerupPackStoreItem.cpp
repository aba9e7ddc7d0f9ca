#include "game/store/items/PowerupPackStoreItem.h"

#include "game/core/Settings.h"

PowerupPackStoreItem::PowerupPackStoreItem(const Value& raw)
    : StoreItemBase(raw, readPriceType(raw, protocol::CASH))
    , dropTableItemID_(raw["dropTableItemId"].toText())
    , quantities_{raw["normalQuantity"].toUint32(), raw["magicQuantity"].toUint32(),
          raw["rareQuantity"].toUint32()}
    , oldQuantities_{raw["oldNormalQuantity"].toUint32(), raw["oldMagicQuantity"].toUint32(),
          raw["oldRareQuantity"].toUint32()}
    , percentBonus_(raw["percentBonus"].toUint32())
    , showSaleBadge_(raw["showSaleBadge"].isSet())
{
}

std::int32_t PowerupPackStoreItem::totalQuantity() const
{
    return std::int32_t(quantities_.normal + quantities_.magic + quantities_.rare);
}

bool PowerupPackStoreItem::hasSale() const
{
    return Settings::instance()->isSuperSale() && quantities_ != oldQuantities_;
}
