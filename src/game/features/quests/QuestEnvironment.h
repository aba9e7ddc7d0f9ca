// Gives QuestModel access to the dialogs, the lobby and the reward commands. IQuestEnvironment explains each function.
#pragma once
#include "game/models/quests/IQuestEnvironment.h"

class QuestEnvironment : public IQuestEnvironment {
public:
    QuestEnvironment();

    /// Returns true while the quests screen is open, and false while it is opening or closing. Without a quests screen,
    /// returns nullopt: the parameter of QuestModel::refreshQuests() then decides.
    std::optional<bool> canRemoveExpiredQuests() const override;
    /// Returns false while a dialog is open, and while the lobby's quest badge is hidden or animating.
    bool canShowReservedProgress() const override;
    /// Credits the reward. A chest then opens; any other reward is shown in a dialog if `showTotalDialog` is true.
    void grantReward(CommodityItem* reward, bool showTotalDialog) override;
};
