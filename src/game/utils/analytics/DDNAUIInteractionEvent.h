// What the player does with the interface, and what it shows.
#pragma once
#include "game/utils/analytics/DDNAEvent.h"

struct DDNAUIInteractionEvent : DDNAEvent {
    DDNAUIInteractionEvent(std::string_view uiAction, std::string_view uiLocation, std::string_view uiName,
        std::string_view uiType)
        : DDNAEvent("uiInteraction")
    {
        addParamsField("UIAction", uiAction);
        addParamsField("UILocation", uiLocation);
        addParamsField("UIName", uiName);
        addParamsField("UIType", uiType);
    }
};
