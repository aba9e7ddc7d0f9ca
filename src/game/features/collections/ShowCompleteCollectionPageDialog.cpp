#include "game/features/collections/ShowCompleteCollectionPageDialog.h"

#include "game/features/collections/CollectionPageRewardDialog.h"
#include "game/ui/dialogs/DialogsManager.h"

void ShowCompleteCollectionPageDialog::startExecution()
{
    if (collectionPage_->needToShowTrophyWindow()) {
        DialogsManager::addDialog(make<CollectionPageRewardDialog>(collectionPage_));
        collectionPage_->setNeedToShowTrophyWindow(false);
    }
    finish();
}
