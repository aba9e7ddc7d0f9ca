// What the game tells of itself to those who improve it.
#pragma once
#include "runtime/core/Object.h"

class AnalyticsEvent;
class DDNAEvent;
class Player;

class AnalyticsManager : public Object {
public:
    AnalyticsManager();

    /// For the makers of the game. Goes to the log.
    void sendEvent(const AnalyticsEvent& event);
    /// The player has gained or, with a negative quantity, spent something. "powerup:daub" names a kind of it, and
    /// "quest" or "chestOpened:GOLD" tells where it came from. Goes to the log.
    void sendCommodityAddedEvent(
        const std::string& commodityType, std::int32_t quantity, const std::string& source);
    void sendLevelUpEvent(std::int32_t level);
    /// What the player has, with each update of his record.
    void sendPlayerStateEvent(const Player& player);
    /// For the hosted statistics. They hear nothing before there is a player, and nothing of developers.
    void sendDeltaDNAEvent(const DDNAEvent& event);
    /// How the player came to the game.
    void sendInstallConversationData(const std::string& data);

    /// Marks all that the makers hear of one session.
    const std::string& sessionUUID() const { return sessionUUID_; }
    void resetSessionID();
    /// Marks all that the hosted statistics hear of one session; the game server knows it too.
    const std::string& ddnaSessionUUID() const { return ddnaSessionUUID_; }
    void resetDDNASessionID();

private:
    std::string sessionUUID_, ddnaSessionUUID_;
};
