#include "game/features/offers/storeButtonOffer.h"

#include "game/GameManager.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/Settings.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/offers/OfferManager.h"
#include "game/models/offers/OfferPresentationMode.h"

namespace {

using Mode = OfferPresentationMode;

bool hasMode(const OfferItem* offer, std::uint32_t flags)
{
    return offer && Mode::check(offer->presentationMode, flags);
}

bool checkStoreButtonActiveOffer(OfferItem* offer)
{
    return hasMode(offer, Mode::BADGE_STORE_BTN)
        && (offer->combinedSalePercents() > 0 || offer->iconTexture());
}

}

OfferItem* storeButtonOffer()
{
    const OfferManager* manager = gameManager()->offerManager();
    return manager->eventOffer() ? manager->eventOffer() : manager->currentOffer();
}

StoreButtonMark chooseStoreButtonMark()
{
    OfferItem* offer = storeButtonOffer();
    const Settings* settings = Settings::instance();
    const ChestsData* chests = gameManager()->chestsData();
    const bool chestUnlocked = chests->isAvailableFreePremiumChestByLevel();
    // A first session loads the badge's atlas only after the lobby has appeared.
    const bool hasBadge = checkStoreButtonActiveOffer(offer) && OfferItem::atlasAsset()->loaded();
    const StoreButtonMark offerMark = hasMode(offer, Mode::STORE_BTN_CROSS_RIBBON_NEW)
        ? StoreButtonMark::ribbonNew
        : hasBadge ? StoreButtonMark::saleBadge
                   : StoreButtonMark::none;

    if (settings->isOfferOnStoreSuperSalePrefered() && offerMark != StoreButtonMark::none)
        return offerMark;
    if (hasMode(offer, Mode::STORE_BTN_CROSS_RIBBON_FREE) || chests->isFreeChestDue())
        return StoreButtonMark::ribbonFree;
    if (hasMode(offer, Mode::STORE_BTN_CROSS_RIBBON_SALE) || (chestUnlocked && settings->isSuperSale()))
        return StoreButtonMark::ribbonSale;
    return offerMark;
}

bool storeButtonOpensOffer()
{
    const Settings* settings = Settings::instance();
    if (settings->isSuperSale() && !settings->isOfferOnStoreSuperSalePrefered())
        return false;
    OfferItem* offer = storeButtonOffer();
    return checkStoreButtonActiveOffer(offer) || hasMode(offer, Mode::STORE_BTN_CROSS_RIBBONS_FLAGS);
}
