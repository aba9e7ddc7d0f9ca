#include "game/screens/sideMenuClasses/InventoryOptionButton.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/models/skinning/SkinningData.h"
#include "game/screens/GameScreen.h"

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
