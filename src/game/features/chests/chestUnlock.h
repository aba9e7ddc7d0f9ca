// The rules for unlocking a chest in a lobby slot: by waiting, or at once for cash.
#pragma once
#include "game/models/economy/Price.h"

class ChestData;

/// Starts the unlock timer, schedules two local notifications (chest ready, and a later reminder) and saves
/// the slot.
void startChestUnlock(ChestData& chest);
void cancelChestNotifications(const ChestData& chest);
/// Cancels those for chests that the player doesn't have. They can come from the previous account on this device.
void cancelStaleChestNotifications();

/// Whether this is the tutorial's chest, which can be opened at once for free.
bool isFreeTutorialChest(const ChestData& chest);
/// Returns "FREE!" for the free tutorial chest, otherwise the cash price for the remaining time.
std::string chestRushPriceText(const ChestData& chest);
bool canAffordChestRush(const ChestData& chest);

/// The result of rushing a chest, that is, unlocking it immediately instead of waiting for its timer.
struct ChestRush {
    std::optional<Price> price; // empty if nothing was charged
};

/// Charges the player, makes the chest ready, and saves the player and the slot. Changes nothing and returns an empty
/// value if the player has too little cash, or if `chest` stands for an empty slot.
std::optional<ChestRush> rushChest(ChestData& chest);
