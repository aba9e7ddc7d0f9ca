// The dialog of the event multipack offer, whose bonus chest is defined in the offer's data.
#pragma once
#include "game/GameManager.h"
#include "game/features/offers/MultipartOfferDialog.h"
#include "game/models/offers/OfferManager.h"

class EventMultipartOfferDialog : public MultipartOfferDialog {
public:
    explicit EventMultipartOfferDialog(bool callStoreOnHide = false)
        : MultipartOfferDialog(callStoreOnHide, OfferPackRenderer::Background::BACKGROUND_TALL_SPECIAL)
    {
    }

protected:
    bool checkIsCurrentOfferExists() const override
    {
        const OfferItem* current = gameManager()->offerManager()->currentOffer();
        return current && current->type == OfferType::EVENT_MULTIPACK;
    }
};
