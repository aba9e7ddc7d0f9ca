// Sells a power-up pack.
#pragma once
#include "game/models/economy/CommodityItem.h"

class PowerupPackStoreItem;

struct PackPurchase {
    enum class Outcome { granted, paymentStarted, notEnoughCash, notForSale };

    Outcome outcome;
    PowerupCounts powerups = {}; // if granted
};

/// Charges cash and grants the pack, or starts the real-money payment. A pack without a drop table is refused with
/// an error dialog before anything is charged.
PackPurchase buyPowerupPack(PowerupPackStoreItem* pack);
