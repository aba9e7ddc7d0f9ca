#include "game/analytics/sessionEvents.h"

#include "game/GameManager.h"
#include "game/core/LayoutHelper.h"
#include "game/logging/SOSLog.h"
#include "game/logging/SystemInfo.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "runtime/device/Device.h"

namespace {

constexpr std::size_t MAX_BROWSER_TEXT_LENGTH = 71;

struct Renamed {
    std::string_view source, parameter;
};

constexpr std::array attributionFields{
    Renamed{"adgroup", "afAttrAdgroupName"},
    Renamed{"adgroup_id", "afAttrAdgroupID"},
    Renamed{"ad_id", "afAttrAdID"},
    Renamed{"adset", "afAttrAdsetName"},
    Renamed{"adset_id", "afAttrAdsetID"},
    Renamed{"agency", "afAttrAgency"},
    Renamed{"af_message", "afAttrMessage"},
    Renamed{"af_siteid", "afAttrSiteID"},
    Renamed{"af_sub1", "afAttrSub1"},
    Renamed{"af_sub2", "afAttrSub2"},
    Renamed{"af_sub3", "afAttrSub3"},
    Renamed{"af_sub4", "afAttrSub4"},
    Renamed{"af_sub5", "afAttrSub5"},
    Renamed{"af_tranid", "afAttrClickID"},
    Renamed{"campaign", "afAttrCampaign"},
    Renamed{"campaign_id", "afAttrCampaignID"},
    Renamed{"click_time", "afAttrClickTime"},
    Renamed{"install_time", "afAttrInstallTime"},
    Renamed{"media_source", "afAttrMediaSource"},
};

std::string upperCase(std::string text)
{
    std::ranges::transform(
        text, text.begin(), [](unsigned char character) { return std::toupper(character); });
    return text;
}

DDNAEvent attribution(const std::vector<Value::Member>& params)
{
    return {"appsFlyerAttribution", params, {"userXP", "userLevel"}};
}

std::optional<DDNAEvent> serviceAttribution(const Value& data)
{
    const std::string status = data["af_status"].toText();
    const Value channel = status == "Organic" ? Value(status)
        : data["af_channel"].isPresent()      ? data["af_channel"]
                                              : data["campaign"];
    if (!channel.isPresent())
        return {};
    DDNAEvent event = attribution({{"acquisitionChannel", channel}, {"afAttrStatus", upperCase(status)}});
    for (const auto& [source, parameter] : attributionFields)
        if (data[source].isPresent())
            event.addParamsField(parameter, data[source]);
    if (const Value cost = data["cost_cents_USD"]; cost.isSet()) {
        event.addParamsField("afAttrCostCurrency", "USD");
        event.addParamsField("afAttrCostValue", cost.toInt32());
        event.addParamsField("acquisitionCost", cost.toInt32());
    }
    if (const Value isFacebook = data["is_fb"]; isFacebook.isPresent())
        event.addParamsField("afAttrIsFacebook", isFacebook.isSet());
    return event;
}

DDNAEvent socialNetworkAttribution(const Value& data)
{
    DDNAEvent event = attribution({{"afAttrStatus", "ORGANIC"}, {"acquisitionChannel", "Facebook"},
        {"afAttrMediaSource", data["af_channel"]}});
    if (data["ref"].isPresent())
        event.addParamsField("afAttrMessage", data["ref"]);
    if (data["app_request_type"].isPresent())
        event.addParamsField("afAttrSub1", data["app_request_type"]);
    return event;
}

}

DDNAEvent DDNALoadingTimingEvent(int second)
{
    return {"loadingTiming", {{"secondsPassed", second}}};
}

DDNAEvent DDNANewPlayerEvent()
{
    return {"newPlayer"};
}

DDNAEvent DDNAStartGameEvent()
{
    return {"gameStarted",
        {{"clientVersion", gameManager()->getVersionString()},
            {"dataVersion", ""}}}; // only individual files are versioned
}

DDNAEvent DDNAClientDeviceEvent()
{
    IInterceptor* interceptor = PlatformServices::interceptor();
    DDNAEvent event{"clientDevice",
        {{"deviceName", interceptor->getDeviceModel()}, {"operatingSystemVersion", interceptor->getOS()},
            {"manufacturer", device.manufacturer}}};
    if (PlatformServices::isMobile())
        return event.addParamsField(
            "deviceType", gameManager()->layoutHelper()->isLargeScreen() ? "TABLET" : "MOBILE_PHONE");
    event.addParamsField("browserName", SystemInfo::getBrowserName().substr(0, MAX_BROWSER_TEXT_LENGTH));
    event.addParamsField(
        "browserVersion", SystemInfo::getBrowserVersion().substr(0, MAX_BROWSER_TEXT_LENGTH));
    return event.addParamsField("deviceType", "PC");
}

DDNAEvent DDNANotificationServicesEvent(const std::string& pushToken)
{
    if (PlatformServices::isAndroid())
        return {"notificationServices", {{"androidRegistrationID", pushToken}}};
    if (!PlatformServices::isIOS())
        return {"notificationServices"};
    std::string token = pushToken; // the OS formats tokens as "<0123 4567>"
    std::erase_if(token, [](char character) {
        return std::string_view("<> \t\r\n\v\f").find(character) != std::string_view::npos;
    });
    SOSLog::hide(token);
    return {"notificationServices", {{"pushNotificationToken", token}}};
}

std::optional<DDNAEvent> DDNAAppsflyerDataEvent(const Value& data)
{
    if (data["af_status"].isSet())
        return serviceAttribution(data);
    if (data["fb_source"].isSet())
        return socialNetworkAttribution(data);
    if (data["c"].isSet())
        return attribution({{"afAttrStatus", "NON-ORGANIC"}, {"acquisitionChannel", data["c"]}});
    if (data["offer_ref"].isSet())
        return attribution({{"afAttrStatus", "ORGANIC"}, {"acquisitionChannel", "Facebook"},
            {"afAttrMediaSource", "freebie"}, {"afAttrMessage", data["offer_ref"]}});
    return {};
}

DDNAReconnectShownEvent::DDNAReconnectShownEvent(
    const std::string& callSource, const std::string& additionalStringData)
    : DDNAEvent("reconnectDialogShown",
          {{"callSource", callSource}, {"additionalStringData", additionalStringData}})
{
}
