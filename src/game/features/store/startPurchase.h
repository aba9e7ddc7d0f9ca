// Starts real-money purchases.
#pragma once

class StoreItemBase;

/// Shows the loading wheel and hands the item to the edition's store adapter. The purchase-ok handler grants it;
/// a cancelled or refused payment dispatches StoreEvent::PURCHASE_FAILED. The caller never removes the wheel.
void startPurchase(StoreItemBase* item);
