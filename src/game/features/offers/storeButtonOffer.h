// Decides which badge the lobby's STORE button shows, and whether a press opens an offer instead of the store.
#pragma once

class OfferItem;

/// The badge: a corner ribbon with one of three texts, or the offer's round sale badge.
enum class StoreButtonMark { none, ribbonFree, ribbonSale, ribbonNew, saleBadge };

/// Returns the offer that the button may advertise: OfferManager's eventOffer(), or its currentOffer() if there is no
/// event offer. Returns null if there is neither.
OfferItem* storeButtonOffer();

/// Returns the badge to show. It advertises storeButtonOffer(), a free chest in the store or a sale in the store.
StoreButtonMark chooseStoreButtonMark();

/// Whether a press opens storeButtonOffer() instead of the store. If the store has a free chest, the lobby opens the
/// store without asking this function.
bool storeButtonOpensOffer();
