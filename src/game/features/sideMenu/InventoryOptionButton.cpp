#include "game/features/sideMenu/InventoryOptionButton.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/features/round/GameScreen.h"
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
    // Only the lobby lets them fly.
    const GameScreen* screen = Game::current() ? Game::current()->gameScreen() : nullptr;
    const std::size_t flying = screen && screen->lobbyUI() ? skins->customizerDropItems().size() : 0;
    setLabelCount(int(skins->newCustomizerItems().size()) - int(flying));
}
