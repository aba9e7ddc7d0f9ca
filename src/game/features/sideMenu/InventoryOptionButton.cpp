#include "game/features/sideMenu/InventoryOptionButton.h"

#include "game/GameManager.h"
#include "game/features/lobby/LobbyItemDropsController.h"
#include "game/models/skinning/SkinningData.h"

void InventoryOptionButton::initialize()
{
    OptionButton::initialize();
    gameManager()->skinningData()->addEventListener(
        SkinningData::EVENT_NEW_ITEMS_CHANGE, {this, &InventoryOptionButton::refreshCount});
    refreshCount();
}

void InventoryOptionButton::refreshCount()
{
    SkinningData* skins = gameManager()->skinningData();
    const LobbyItemDropsController* drops = LobbyItemDropsController::current();
    setLabelCount(int(skins->newCustomizerItems().size()) - (drops ? drops->customizerDropsLeft() : 0));
}
