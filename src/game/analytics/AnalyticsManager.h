// Sends events to the two analytics services: the in-house one and the third-party one.
#pragma once
#include "runtime/core/Object.h"
#include "runtime/storage/Value.h"

class AnalyticsEvent;
class DDNAEvent;
class DeltaDNAAnalytics;
class Player;
enum class CommodityType;

class AnalyticsManager : public Object {
public:
    AnalyticsManager();
    ~AnalyticsManager() override;

    // In-house analytics, batched once a second

    void sendEvent(AnalyticsEvent event);
    /// Reports the player's balances; called on each player update.
    void sendPlayerStateEvent(const Player& player);

    // Both services

    /// Reports a gain or, with a negative quantity, a spend. The source is, for example, "quest" or "chestOpened:GOLD",
    /// the subtype the name of a power-up or the id of a card.
    void sendCommodityAddedEvent(CommodityType type, std::int32_t quantity, const std::string& source,
        const std::string& subType = "");
    /// Reports a tutorial step and a detail of it. Example: "buyCard_1", 2 when a player buys two cards for the first
    /// round.
    void sendTutorialEvent(const std::string& type, const Value& value = {});
    /// Sends the batched events now, for example because the game may never return from the background.
    void sendUnsent();

    // Third-party analytics, called DeltaDNA or DDNA in names

    DeltaDNAAnalytics* deltaDNAAnalytics() const { return deltaDNAAnalytics_; }
    void sendDeltaDNAEvent(const DDNAEvent& event);
    /// Reports the install attribution data, which tells what ad or link brought the player.
    /// "Conversation" in the name should read "conversion".
    void sendInstallConversationData(const std::string& data);

    // Session ids

    /// The session id for the in-house analytics.
    const std::string& sessionUUID() const { return sessionUUID_; }
    /// Starts a new session with a new id.
    void resetSessionID();
    /// The session id for the third-party analytics, also sent to the game server.
    const std::string& ddnaSessionUUID() const { return ddnaSessionUUID_; }
    void resetDDNASessionID();

private:
    void populateEventWithContext(AnalyticsEvent& event) const;
    void sendOutEvents();

    std::vector<Value> queue_;
    Ref<DeltaDNAAnalytics> deltaDNAAnalytics_;
    std::string sessionUUID_, ddnaSessionUUID_;
};
