// Gives QuestModel access to the dialogs, the lobby and the reward commands. IQuestEnvironment explains each function.
#pragma once
#include "game/models/quests/IQuestEnvironment.h"

class QuestEnvironment : public IQuestEnvironment {
public:
    QuestEnvironment();

    /// Returns nullopt if the quests screen is not open.
    std::optional<bool> canRemoveExpiredQuests() const override;
    bool canShowReservedProgress() const override;
    /// Credits the reward. A chest then opens; any other reward is shown in a dialog if `showTotalDialog` is true.
    void grantReward(CommodityItem* reward, bool showTotalDialog) override;
};
