#include "game/utils/analytics/sessionEvents.h"

#include "game/GameManager.h"
#include "game/logging/SystemInfo.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "game/store/items/IStoreItem.h"
#include "game/utils/LayoutHelper.h"
#include "runtime/device/Device.h"

namespace {

constexpr std::size_t LONGEST_BROWSER_TEXT = 71;

}

DDNANewPlayerEvent::DDNANewPlayerEvent() : DDNAEvent("newPlayer") { }

DDNAStartGameEvent::DDNAStartGameEvent() : DDNAEvent("gameStarted")
{
    addParamsField("clientVersion", gameManager()->getVersionString());
}

DDNAClientDeviceEvent::DDNAClientDeviceEvent() : DDNAEvent("clientDevice")
{
    if (PlatformServices::isCanvas()) {
        addParamsField("browserName", SystemInfo::getBrowserName().substr(0, LONGEST_BROWSER_TEXT));
        addParamsField("browserVersion", SystemInfo::getBrowserVersion().substr(0, LONGEST_BROWSER_TEXT));
        addParamsField("deviceType", "PC");
    } else {
        addParamsField(
            "deviceType", gameManager()->layoutHelper()->isLargeScreen() ? "TABLET" : "MOBILE_PHONE");
    }
    addParamsField("deviceName", PlatformServices::interceptor()->getDeviceModel());
    addParamsField("operatingSystemVersion", PlatformServices::interceptor()->getOS());
    addParamsField("manufacturer", device.manufacturer);
}

DDNANotificationServicesEvent::DDNANotificationServicesEvent(const std::string& pushToken)
    : DDNAEvent("notificationServices")
{
    if (PlatformServices::isAndroid())
        addParamsField("androidRegistrationID", pushToken);
    if (!PlatformServices::isIOS())
        return;
    std::string plain = pushToken;
    std::erase_if(plain,
        [](char letter) { return std::string_view("<> \t\r\n\v\f").find(letter) != std::string_view::npos; });
    addParamsField("pushNotificationToken", plain);
}

DDNAReconnectShownEvent::DDNAReconnectShownEvent(
    const std::string& callSource, const std::string& additionalStringData)
    : DDNAEvent("reconnectDialogShown")
{
    addParamsField("callSource", callSource);
    addParamsField("additionalStringData", additionalStringData);
}

DDNALoadingTimingEvent::DDNALoadingTimingEvent(int second) : DDNAEvent("loadingTiming")
{
    addParamsField("secondsPassed", second);
}

DDNACardBuyTransactonEvent::DDNACardBuyTransactonEvent(
    std::uint32_t price, int cards, const std::string& roundID)
    : DDNAEvent("transaction")
{
    addParamsField("transactionType", "PURCHASE");
    addParamsField("transactionName", "bingoCardBuy");
    addParamsField("matchID", roundID);
    addParamsField("price", price);
    addParamsField("cards", cards);
}

DDNAStoreTransactionStateEvent::DDNAStoreTransactionStateEvent(
    const std::string& state, const std::string& additionalData)
    : DDNAEvent("storeTransactionState")
{
    addParamsField("storeItemTransactionState", state);
    if (!additionalData.empty())
        addParamsField("storeItemTransactionAdditionalData", additionalData);
}

DDNAStoreItemTransactionEvent::DDNAStoreItemTransactionEvent(
    const IStoreItem& item, const PowerupCounts& powerupsGained)
    : DDNAEvent("transaction")
{
    addParamsField("transactionType", "PURCHASE");
    addParamsField("productID", item.itemId());
    for (const auto& [name, count] : powerupsGained)
        addParamsField(name, count);
}
