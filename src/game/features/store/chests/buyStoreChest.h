// Sells the store's premium chest.
#pragma once

class ChestStoreItem;

enum class ChestPurchase { opened, paymentStarted, notEnoughCash, notForSale };

/// Opens the free chest if it is still unclaimed; otherwise charges cash or starts the real-money payment.
ChestPurchase buyStoreChest(ChestStoreItem* item);
