// Gives QuestModel access to the dialogs, the lobby and the reward commands. IQuestEnvironment explains each function.
#pragma once
#include "game/models/quests/IQuestEnvironment.h"

class QuestEnvironment : public IQuestEnvironment {
public:
    QuestEnvironment();

    std::optional<bool> canRemoveExpiredQuests() const override;
    bool canShowReservedProgress() const override;
    void grantReward(CommodityItem* reward, bool showTotalDialog) override;
};
