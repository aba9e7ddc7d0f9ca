// Buying offers and their packs, and taking the bonus of a multipart offer.
#pragma once
#include "runtime/drawing/Geometry.h"

class OfferItem;
class OfferStoreItem;
class View;

/// Returns whether the player has the cash or dust for the item. If not, shows a notice at `point` in `container`.
bool checkOfferFunds(const OfferStoreItem& item, View* container, Point point);

/// For a real-money item, starts the payment. For an item that costs cash or dust, charges the player and grants the
/// item at once. Does nothing if the player cannot afford the item or has already bought the pack.
void buyOffer(OfferStoreItem* item);

/// Records one chest of the offer's bonus as taken and opens it. Does nothing unless a bonus is due.
void takeOfferBonusChest(const OfferItem* offer, int chestType);
