// Tells the game which advertising campaign led the player to install or open it. This class is a local stand-in for
// the online service that knows the campaign.
#pragma once
#include "runtime/core/EventDispatcher.h"

/// Event data is JSON. An install counts as organic (without a campaign) unless a start option names a campaign:
/// --launch "af_status=Non-organic&af_channel=friends".
class Attribution : public EventDispatcher {
public:
    /// The campaign behind the install; sent after every start().
    static constexpr EventType<std::string> INSTALL_DATA{"installConversionData"};
    /// The campaign of the link that launched the game, if any.
    static constexpr EventType<std::string> OPEN_DATA{"openAttribution"};
    // The online service can fail to deliver either kind of data. The stand-in never dispatches these two events.
    static constexpr EventType<std::string> INSTALL_FAILED{"installConversionFailure"};
    static constexpr EventType<std::string> OPEN_FAILED{"attributionFailure"};

    /// Starts the service with our developer key. Results are dispatched between frames.
    void start(const std::string& developerKey, const std::string& applicationId);
    /// Reports that the game has been opened. The stand-in only logs it.
    void trackOpen();

private:
    void answer(); // dispatches the results of start()
};
