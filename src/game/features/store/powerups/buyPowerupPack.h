// Buys a power-up pack from the store.
#pragma once
#include "game/models/economy/CommodityItem.h"

class PowerupPackStoreItem;

struct PackPurchase {
    enum class Outcome { granted, paymentStarted, notEnoughCash, notForSale };

    Outcome outcome;
    PowerupCounts powerups = {}; // those that the player received; empty unless the outcome is `granted`
};

/// If the pack is sold for in-game cash, charges the cash and grants the power-ups. If it is sold for real money, only
/// starts the payment. If the pack's drop table is missing, shows an error dialog and returns `notForSale`.
PackPurchase buyPowerupPack(PowerupPackStoreItem* pack);
