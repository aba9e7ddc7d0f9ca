// Starts real-money purchases.
#pragma once

class StoreItemBase;

/// Shows the loading spinner and passes the item to the platform's store adapter, unless an earlier payment for it is still
/// under way or awaits the server's answer. The item is granted when the server confirms the purchase. If the payment is
/// cancelled or refused, Game dispatches StoreEvent::PURCHASE_FAILED. The spinner is removed automatically, so the caller
/// does not have to remove it.
void startPurchase(StoreItemBase* item);
