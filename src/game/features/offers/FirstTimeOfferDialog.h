// The dialog of a FIRST_PAYMENT offer (see OfferType). Its bonus is always one super chest.
#pragma once
#include "game/GameManager.h"
#include "game/features/offers/MultipartOfferDialog.h"
#include "game/models/offers/OfferManager.h"

class FirstTimeOfferDialog : public MultipartOfferDialog {
public:
    explicit FirstTimeOfferDialog(bool callStoreOnHide = false)
        : MultipartOfferDialog(callStoreOnHide, OfferPackRenderer::Background::BACKGROUND_TALL_SLIM)
    {
    }

protected:
    bool checkIsCurrentOfferExists() const override
    {
        const OfferItem* current = gameManager()->offerManager()->currentOffer();
        return current && current->type == OfferType::FIRST_PAYMENT;
    }
};
