// The services that the quest engine needs from screens and commands, which a model must not include.
#pragma once
#include "runtime/core/Object.h"

class CommodityItem;

class IQuestEnvironment : public Object {
public:
    /// The decision of the open quests screen; empty while there is none.
    virtual std::optional<bool> canRemoveExpiredQuests() const = 0;
    /// False while a dialog is open or the lobby's badge is busy.
    virtual bool canShowReservedProgress() const = 0;
    /// Credits the reward, then shows its dialog if it has one.
    virtual void grantReward(CommodityItem* reward, bool showTotalDialog) = 0;
};
