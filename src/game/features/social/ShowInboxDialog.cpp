#include "game/features/social/ShowInboxDialog.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/features/social/FriendsManager.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/PlatformServices.h"

namespace {

bool hasSocialIntegration()
{
    IFacebookManager* network = PlatformServices::facebookManager();
    return Constants::isLocalBuild() || (network->isConnected() && network->hasUserFriendsPermission());
}

}

void ShowInboxDialog::startExecution()
{
    if (type_ != TYPE_ON_BUTTON_PRESS && type_ != TYPE_ON_NOTIFY) {
        GiftsModel* gifts = gameManager()->giftsModel();
        gifts->registerInboxDialogShow();
        if (!hasSocialIntegration() || gifts->availableToAccept() == 0)
            return finish();
    }
    FriendsManager::instance()->showInboxDialog(always([self = Ref(this)] { self->finish(); }));
    // The dialog owns the command from here on, because a queued dialog may be dropped without opening.
    releaseSelf();
}
