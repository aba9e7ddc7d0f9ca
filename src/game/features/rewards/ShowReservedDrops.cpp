#include "game/features/rewards/ShowReservedDrops.h"

#include "game/GameManager.h"
#include "game/features/lobby/LobbyItemDropsController.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/skinning/SkinningData.h"

void ShowReservedDrops::startExecution()
{
    constexpr double oneCard = 0.6;
    auto& cards = gameManager()->collectionsData()->collectionDropItems();
    make<UpdateLobbyBarsTrueValue>(delay_ + oneCard * double(cards.size()))->execute();
    if (auto* lobby = LobbyItemDropsController::current())
        lobby->showDrops(cards, gameManager()->skinningData()->customizerDropItems());
    finish();
}
