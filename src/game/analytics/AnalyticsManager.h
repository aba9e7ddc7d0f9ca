// What the game tells of itself to those who improve it: its makers, and the statistics that another house keeps for
// them.
#pragma once
#include "runtime/core/Object.h"
#include "runtime/storage/Value.h"

class AnalyticsEvent;
class DDNAEvent;
class DeltaDNAAnalytics;
class Player;

class AnalyticsManager : public Object {
public:
    AnalyticsManager();
    ~AnalyticsManager() override;

    // For the makers, once a second

    void sendEvent(AnalyticsEvent event);
    /// What the player has, with each update of his record.
    void sendPlayerStateEvent(const Player& player);

    // For both

    /// The player has gained or, with a negative quantity, spent something. "powerup:daub" names a kind of it, and
    /// "quest" or "chestOpened:GOLD" tells where it came from.
    void sendCommodityAddedEvent(
        const std::string& commodityType, std::int32_t quantity, const std::string& source);
    /// A step of the rounds that teach the game: "buyCard_1", 2.
    void sendTutorialEvent(const std::string& type, const Value& value = {});

    // For the hosted statistics

    DeltaDNAAnalytics* deltaDNAAnalytics() const { return deltaDNAAnalytics_; }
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
    void populateEventWithContext(AnalyticsEvent& event) const;
    void sendOutEvents();

    std::vector<Value> queue_;
    Ref<DeltaDNAAnalytics> deltaDNAAnalytics_;
    std::string sessionUUID_, ddnaSessionUUID_;
};
