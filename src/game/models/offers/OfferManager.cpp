#include "game/models/offers/OfferManager.h"

#include "game/GameManager.h"
#include "game/net/ClientDataManager.h"

void OfferManager::init()
{
    offerId_ = gameManager()->clientDataManager()->getValue("currentOfferId").toText();
}
