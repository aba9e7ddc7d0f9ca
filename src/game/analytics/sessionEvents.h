// What the hosted statistics hear of a session: who plays, where he has come from, and how it ends.
#pragma once
#include "game/analytics/DDNAEvent.h"

/// A second has passed while the game loads; the first is 1.
DDNAEvent DDNALoadingTimingEvent(int second);

// After each sign-in, in this order
/// Only for a player who has never been here.
DDNAEvent DDNANewPlayerEvent();
DDNAEvent DDNAStartGameEvent();
DDNAEvent DDNAClientDeviceEvent();
DDNAEvent DDNANotificationServicesEvent(const std::string& pushToken);
/// Which advertisement or link has led him here, as the attribution service or the web page says it; none when the data
/// say nothing of it.
std::optional<DDNAEvent> DDNAAppsflyerDataEvent(const Value& data);

/// The session is over, and the player is told.
struct DDNAReconnectShownEvent : DDNAEvent {
    // Who has noticed it
    static constexpr const char* NO_CONNECTION = "NO_CONNECTION";
    static constexpr const char* NO_RESOURCES = "NO_RESOURCES";
    static constexpr const char* WATCHDOG = "WATCHDOG";
    static constexpr const char* OTHER = "OTHER";

    explicit DDNAReconnectShownEvent(
        const std::string& callSource, const std::string& additionalStringData = "");
};
