// The interface through which QuestModel uses screens and commands without including their headers.
#pragma once
#include "runtime/core/Object.h"

class CommodityItem;

class IQuestEnvironment : public Object {
public:
    /// Whether the quests screen allows expired quests to be removed now; nullopt if that screen is not open.
    virtual std::optional<bool> canRemoveExpiredQuests() const = 0;
    /// Whether the lobby's quest badge can animate new progress: false while it is busy or a dialog is open.
    virtual bool canShowReservedProgress() const = 0;
    /// Credits a claimed reward. If the reward is a chest, it then opens. Any other reward is shown in a dialog if
    /// `showTotalDialog` is set.
    virtual void grantReward(CommodityItem* reward, bool showTotalDialog) = 0;
};
