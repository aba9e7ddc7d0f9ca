// Decides which badge the lobby's STORE button shows for an offer, and whether a press opens that offer.
#pragma once

class OfferItem;

/// The badge: a corner ribbon with one of three texts, or the offer's round sale badge.
enum class StoreButtonMark { none, ribbonFree, ribbonSale, ribbonNew, saleBadge };

/// Returns the offer that the button may advertise: OfferManager's event offer (the active offer of type EVENT), or
/// else its current offer, or null.
OfferItem* storeButtonOffer();

StoreButtonMark chooseStoreButtonMark();

/// Whether a press opens storeButtonOffer() instead of the store's cash tab.
bool storeButtonOpensOffer();
