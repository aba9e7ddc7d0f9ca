// Buying offers and their packs, and taking the bonus of a multipart offer.
#pragma once
#include "runtime/drawing/Geometry.h"

class OfferItem;
class OfferStoreItem;
class View;

/// Returns false if the item costs more cash or dust than the player has, and shows a notice at `point` in `container`.
/// Always returns true for a real-money item.
bool checkOfferFunds(const OfferStoreItem& item, View* container, Point point);

/// For a real-money item, starts the payment. For an item that costs cash or dust, charges the player and grants the
/// item at once. Does nothing if the player cannot afford the item, or if it is a pack that they have already bought.
void buyOffer(OfferStoreItem* item);

/// Records one chest of the offer's bonus as taken and opens it. Does nothing unless the player has bought all packs of
/// the offer and has not yet taken all chests of the bonus.
void takeOfferBonusChest(const OfferItem* offer, int chestType);
