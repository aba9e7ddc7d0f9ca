// The dialog of an EVENT_MULTIPACK offer (see OfferType). Its settings define the bonus chest.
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
