#include "game/store/billing.h"

#include "game/store/items/StoreItemBase.h"

std::string billingDescription(const StoreItemBase& item)
{
    return "Price: " + item.priceText();
}
