#include "game/features/rewards/ShowReservedDrops.h"

#include "game/GameManager.h"
#include "game/features/lobby/LobbyItemDropsController.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/skinning/SkinningData.h"

void ShowReservedDrops::startExecution()
{
    constexpr double SECONDS_PER_CARD = 0.6;
    auto& cards = gameManager()->collectionsData()->collectionDropItems();
    make<UpdateLobbyBarsTrueValue>(delay_ + SECONDS_PER_CARD * double(cards.size()))->execute();
    if (auto* lobby = LobbyItemDropsController::current())
        lobby->showDrops(cards, gameManager()->skinningData()->customizerDropItems());
    finish();
}
