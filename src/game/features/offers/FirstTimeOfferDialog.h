// The dialog of a FIRST_PAYMENT offer (see OfferType): the packs are bought one by one, and all of them together earn
// a super chest.
#pragma once
#include "game/GameManager.h"
#include "game/features/offers/MultipartOfferDialog.h"
#include "game/models/offers/OfferManager.h"

class FirstTimeOfferDialog : public MultipartOfferDialog {
public:
    /// `callStoreOnHide` opens the store if the player closes the dialog without buying.
    explicit FirstTimeOfferDialog(bool callStoreOnHide = false)
        : MultipartOfferDialog(callStoreOnHide, OfferPackRenderer::Background::BACKGROUND_TALL_SLIM)
    {
    }

protected:
    /// Whether OfferManager's current offer is of this dialog's type.
    bool checkIsCurrentOfferExists() const override
    {
        const OfferItem* current = gameManager()->offerManager()->currentOffer();
        return current && current->type == OfferType::FIRST_PAYMENT;
    }
};
