#include "game/features/quests/QuestEnvironment.h"

#include "game/GameManager.h"
#include "game/features/lobby/LobbyUI.h"
#include "game/features/quests/QuestBadgeView.h"
#include "game/features/quests/QuestsScreen.h"
#include "game/features/rewards/CollectCommodityItems.h"
#include "game/features/rewards/CommodityTakeOutDialog.h"
#include "game/features/round/GameScreen.h"
#include "game/models/quests/QuestModel.h"
#include "game/ui/dialogs/DialogsManager.h"

QuestEnvironment::QuestEnvironment()
{
    DialogsManager::instance()->addEventListener(DialogsManager::EVENT_REMOVE,
        {this, [] { gameManager()->questModel()->cleanReservedProgress(0.5); }});
}

std::optional<bool> QuestEnvironment::canRemoveExpiredQuests() const
{
    const QuestsScreen* screen = QuestsScreen::current();
    return screen ? std::optional(screen->canRemoveExpiredQuests()) : std::nullopt;
}

bool QuestEnvironment::canShowReservedProgress() const
{
    const GameScreen* screen = GameScreen::current();
    const QuestBadgeView* badge = screen && screen->lobbyUI() ? screen->lobbyUI()->questsBadge() : nullptr;
    return !DialogsManager::activeDialog() && (!badge || badge->isReadyForJumping());
}

void QuestEnvironment::grantReward(CommodityItem* reward, bool showTotalDialog)
{
    const std::vector rewards{Ref(reward)};
    make<CollectCommodityItems>(rewards, "quest", true, false)->execute();

    const bool isChest = reward->type == CommodityType::CHEST; // opens a dialog of its own
    if (!isChest && !showTotalDialog)
        return;
    if (QuestsScreen* screen = QuestsScreen::current()) {
        screen->callShowReservedDropsOnClose = false;
        screen->close();
    }
    if (!isChest)
        DialogsManager::addDialog(make<CommodityTakeOutDialog>(rewards, true, 1), true);
}
