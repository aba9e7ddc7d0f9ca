#include "game/utils/FacebookConnectManager.h"

#include "game/GameManager.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/PlatformServices.h"
#include "game/utils/clientData/ClientDataManager.h"

void FacebookConnectManager::handleConnectFacebookBonus()
{
    IFacebookManager* network = PlatformServices::facebookManager();
    bonusAvailable_ = PlatformServices::isMobile() && network->isConnected();
    for (const Value& id :
        gameManager()->clientDataManager()->getValue("KEY_CONNECT_FACEBOOK_BONUS").values())
        if (id.toText() == network->facebookId())
            bonusAvailable_ = false;
}
