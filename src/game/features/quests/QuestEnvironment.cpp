#include "game/features/quests/QuestEnvironment.h"

#include "game/GameManager.h"
#include "game/features/rewards/CollectCommodityItems.h"
#include "game/models/quests/QuestModel.h"
#include "game/ui/dialogs/DialogsManager.h"

QuestEnvironment::QuestEnvironment()
{
    DialogsManager::instance()->addEventListener(DialogsManager::EVENT_REMOVE,
        {this, [] { gameManager()->questModel()->cleanReservedProgress(0.5); }});
}

std::optional<bool> QuestEnvironment::canRemoveExpiredQuests() const
{
    return {};
}

bool QuestEnvironment::canShowReservedProgress() const
{
    return !DialogsManager::activeDialog();
}

void QuestEnvironment::grantReward(CommodityItem* reward, bool)
{
    make<CollectCommodityItems>(std::vector{Ref(reward)}, "quest", true, false)->execute();
}
