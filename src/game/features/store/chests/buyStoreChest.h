// Sells the store's premium chest. The player's first one is free.
#pragma once

class ChestStoreItem;

enum class ChestPurchase {
    opened, // for free or for cash
    paymentStarted, // the chest opens when the server has confirmed the real-money payment
    notEnoughCash,
    notForSale,
};

/// Opens the first chest for free. For every other one, charges cash or starts a real-money payment.
ChestPurchase buyStoreChest(ChestStoreItem* item);
