// The billing service of a mobile device, shared by the store adapters.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/device/Billing.h"

class StoreItemBase;

inline Billing* billing()
{
    return shared<Billing>();
}

/// Returns the line that the payment sheet shows for an item, such as "Price: 1.99 USD".
std::string billingDescription(const StoreItemBase& item);
