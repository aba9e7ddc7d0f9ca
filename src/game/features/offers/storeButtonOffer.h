// Decides which badge the lobby's STORE button shows for an offer, and whether a press opens that offer.
#pragma once

class OfferItem;

/// A corner ribbon or the round sale badge.
enum class StoreButtonMark { none, ribbonFree, ribbonSale, ribbonNew, saleBadge };

/// Returns the event offer, else the current offer, else null.
OfferItem* storeButtonOffer();

StoreButtonMark chooseStoreButtonMark();

/// Whether a press opens storeButtonOffer() instead of the store's cash tab.
bool storeButtonOpensOffer();
