#include "game/features/store/ShowStore.h"

#include "game/features/store/StoreScreen.h"
#include "game/ui/dialogs/DialogsManager.h"

void ShowStore::startExecution()
{
    if (auto* open = DialogsManager::instance()->getDialogByClass<StoreScreen>())
        open->setMode(mode_);
    else
        DialogsManager::addDialog(make<StoreScreen>(mode_), overCurrent_);
    finish();
}
