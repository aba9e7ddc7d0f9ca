#include "game/features/sideMenu/InventoryOptionButton.h"

#include "game/GameManager.h"
#include "game/features/lobby/LobbyItemDropsController.h"
#include "game/models/skinning/SkinningData.h"

void InventoryOptionButton::initialize()
{
    OptionButton::initialize();
    SkinningData* skins = gameManager()->skinningData();
    const auto refresh = [this, skins] {
        const LobbyItemDropsController* drops = LobbyItemDropsController::current();
        setLabelCount(int(skins->newCustomizerItems().size()) - (drops ? drops->newCustomizersLeft() : 0));
    };
    skins->addEventListener(SkinningData::EVENT_NEW_ITEMS_CHANGE, {this, refresh});
    refresh();
}
