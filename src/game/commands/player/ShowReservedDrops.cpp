#include "game/commands/player/ShowReservedDrops.h"

#include "game/GameManager.h"
#include "game/commands/player/UpdateLobbyBarsTrueValue.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/skinning/SkinningData.h"
#include "game/screens/lobbyScreenClasses/LobbyItemDropsController.h"

void ShowReservedDrops::startExecution()
{
    constexpr double oneCard = 0.6;
    auto& cards = gameManager()->collectionsData()->collectionDropItems();
    make<UpdateLobbyBarsTrueValue>(delay_ + oneCard * double(cards.size()))->execute();
    if (auto* lobby = LobbyItemDropsController::current())
        lobby->showDrops(cards, gameManager()->skinningData()->customizerDropItems());
    finish();
}
