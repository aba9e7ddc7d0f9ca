// The dialog of an EVENT_MULTIPACK offer (see OfferType): the packs are bought one by one, and all of them together
// earn the bonus chest that the offer's settings define.
#pragma once
#include "game/GameManager.h"
#include "game/features/offers/MultipartOfferDialog.h"
#include "game/models/offers/OfferManager.h"

class EventMultipartOfferDialog : public MultipartOfferDialog {
public:
    /// `callStoreOnHide` opens the store when the dialog closes, unless the player bought a pack while it was open.
    explicit EventMultipartOfferDialog(bool callStoreOnHide = false)
        : MultipartOfferDialog(callStoreOnHide, OfferPackRenderer::Background::BACKGROUND_TALL_SPECIAL)
    {
    }

protected:
    /// Whether OfferManager's current offer is of this dialog's type.
    bool checkIsCurrentOfferExists() const override
    {
        const OfferItem* current = gameManager()->offerManager()->currentOffer();
        return current && current->type == OfferType::EVENT_MULTIPACK;
    }
};
