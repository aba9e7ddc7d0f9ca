// The texts of local notifications. On iPhones they include emoji.
#pragma once
#include "runtime/core/Object.h"

class PushData : public Object {
public:
    static constexpr const char* PUSH_TITLE = "Pellora Bingo!";
    // Base values of notification ids, to which an offset is added
    static constexpr int CHEST_PUSH_ID = 10; // plus the index of the chest's slot
    static constexpr int RETENTION_PUSH_ID = 100; // plus 1 to 5, for the reminders to a player who stays away

    /// The text for the lobby's periodic cash bonus, sent when it can be collected.
    std::string getCashBonusPush() const { return getPushMessage("cashBonusPush"); }
    /// The text for a chest that has just been unlocked, so that the player can open it.
    std::string getChestOpenedPush() const { return getPushMessage("chestOpenedPush"); }
    /// The text for a chest that has been ready for two hours and is still unopened.
    std::string getChestOpenedIdlePush() const { return getPushMessage("chestOpenedIdlePush"); }
    std::string getRetentionOneDayPush() const { return getPushMessage("retentionOneDayPush"); }
    std::string getRetentionThreeDaysPush() const { return getPushMessage("retentionThreePush"); }
    std::string getRetentionWeekPush() const { return getPushMessage("retentionWeekPush"); }
    std::string getRetentionTwoWeekPush() const { return getPushMessage("retentionTwoWeekPush"); }
    std::string getRetentionOneMonthPush() const { return getPushMessage("retentionOneMonthPush"); }

    /// Returns "" for an unknown key.
    std::string getPushMessage(std::string_view key) const;
};
