// Tells where a player has come from: which advertisement or link led to the installation and to this start.
#pragma once
#include "runtime/core/EventDispatcher.h"

/// All data are JSON texts. A desktop's player comes by himself, unless a start option names a campaign:
/// --launch "af_status=Non-organic&af_channel=friends".
class Attribution : public EventDispatcher {
public:
    static constexpr EventType<std::string> INSTALL_DATA{"installConversionData"};
    static constexpr EventType<std::string> OPEN_DATA{"openAttribution"};
    static constexpr EventType<std::string> INSTALL_FAILED{"installConversionFailure"};
    static constexpr EventType<std::string> OPEN_FAILED{"attributionFailure"};

    /// The key is the maker's with the service; the results arrive between frames.
    void start(const std::string& developerKey, const std::string& applicationId);
    void trackOpen();

private:
    void answer();
};
