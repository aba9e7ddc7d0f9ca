// Carries out the offer manager's requests: grants and shows rewards, and opens offer dialogs.
#pragma once
#include "game/models/offers/OfferManager.h"
#include "runtime/core/shared.h"

class OfferPresenter : public Object {
public:
    /// The first call creates the singleton, which then listens for the offer manager's events.
    static OfferPresenter* instance() { return shared<OfferPresenter>(); }
    OfferPresenter();

private:
    /// A purchase whose rewards have been granted.
    struct Claim {
        Ref<OfferItem> offer;
        Ref<OfferItemsPack> pack; // null if the whole offer was bought
        std::vector<Ref<CommodityItem>> items;
    };

    void grantRewards(const Ref<OfferStoreItem>& storeItem);
    void showHeldClaims();
    void showDialog(const OfferManager::DialogRequest& request);
    static void showRewards(const Claim& claim);

    /// Purchases that were granted while the game was in the background on iOS. Their rewards are shown later.
    std::vector<Claim> heldClaims_;
};
