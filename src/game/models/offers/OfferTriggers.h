// The triggers that the server can set for a custom offer (see CustomOfferManager). The client supports only
// LOW_RESOURCES and never shows an offer with another trigger.
#pragma once

struct OfferTriggers {
    static constexpr std::string_view LOW_RESOURCES = "LOW_RESOURCES";
    static constexpr std::string_view AFTER_NO_MONEY_ALERT = "AFTER_NO_MONEY_ALERT";
    static constexpr std::string_view BUY_DIALOG_EXIT = "BUY_DIALOG_EXIT";
    static constexpr std::string_view HARVEST_DAILY_BONUS = "HARVEST_DAILY_BONUS";
    static constexpr std::string_view EMPTY_GIFT_DIALOG_CLOSE = "EMPTY_GIFT_DIALOG_CLOSE";
    static constexpr std::string_view FREE_DAUB_ALERT_FINISHED = "FREE_DAUB_ALERT_FINISHED";
    static constexpr std::string_view PURCHASED_DAUB_ALERT_FINISHED = "PURCHASED_DAUB_ALERT_FINISHED";
    static constexpr std::string_view ROUND_FINISH = "ROUND_FINISH";
};
