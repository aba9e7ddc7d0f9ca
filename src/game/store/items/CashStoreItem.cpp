#include "game/store/items/CashStoreItem.h"

#include "game/core/Settings.h"
#include "game/core/StringUtils.h"

CashStoreItem::CashStoreItem(const Value& raw)
    : StoreItemBase(raw, protocol::REAL)
    , quantity_(raw["cashQuantity"].toUint32())
    , oldQuantity_(raw["oldQuantity"].toUint32())
    , percentBonus_(raw["percentBonus"].toUint32())
    , showSaleBadge_(raw["showSaleBadge"].isSet())
{
}

std::string CashStoreItem::title() const
{
    return StringUtils::delimitThousands(totalQuantity(), ",") + " cash";
}

bool CashStoreItem::hasSale() const
{
    return Settings::instance()->isSuperSale() && quantity_ != oldQuantity_;
}
