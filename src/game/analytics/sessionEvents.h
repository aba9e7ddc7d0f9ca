// Third-party analytics events (DDNA in names) for a session: loading, sign-in, attribution and disconnects.
#pragma once
#include "game/analytics/DDNAEvent.h"

/// Sent for each second of loading, counting from 1.
DDNAEvent DDNALoadingTimingEvent(int second);

// Sent after signing in, in this order

/// Sent only at a new player's first sign-in.
DDNAEvent DDNANewPlayerEvent();
DDNAEvent DDNAStartGameEvent();
DDNAEvent DDNAClientDeviceEvent();
DDNAEvent DDNANotificationServicesEvent(const std::string& pushToken);
/// Reports the ad or link that brought the player, from the attribution service or the web page. Returns nothing if the
/// data has no attribution.
std::optional<DDNAEvent> DDNAAppsflyerDataEvent(const Value& data);

/// Reports that the session has ended and the reconnect dialog is shown.
struct DDNAReconnectShownEvent : DDNAEvent {
    // Values of `callSource`: why the session ended
    static constexpr const char* NO_CONNECTION = "NO_CONNECTION";
    static constexpr const char* NO_RESOURCES = "NO_RESOURCES"; // settings or assets failed to load
    static constexpr const char* WATCHDOG = "WATCHDOG"; // the server stopped answering
    static constexpr const char* OTHER = "OTHER";

    /// `additionalStringData` describes the error in more detail, as free text.
    explicit DDNAReconnectShownEvent(
        const std::string& callSource, const std::string& additionalStringData = "");
};
