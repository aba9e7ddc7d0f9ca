// The third-party analytics event for UI interactions and impressions.
#pragma once
#include "game/analytics/DDNAEvent.h"

/// Example arguments: "triggered", "lobby", "playButton", "button".
inline DDNAEvent DDNAUIInteractionEvent(
    std::string_view uiAction, std::string_view uiLocation, std::string_view uiName, std::string_view uiType)
{
    return {"uiInteraction",
        {{"UIAction", uiAction}, {"UILocation", uiLocation}, {"UIName", uiName}, {"UIType", uiType}}};
}
