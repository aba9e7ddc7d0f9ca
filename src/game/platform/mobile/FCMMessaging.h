// Asks the push service ("FCM" in names) for this installation's id and its push token. The push token is the
// address for push notifications to this device.
#pragma once
#include "runtime/device/PushMessaging.h"

class FCMMessaging : public Object {
public:
    /// `onInstallationId` receives the installation id, if the device has the push services.
    /// pushToken() returns `previousToken` until a new token arrives.
    FCMMessaging(Callback<const std::string&> onInstallationId, std::string previousToken);

    const std::string& pushToken() const { return pushToken_; }

private:
    /// `result` is 0 if the device has the push services, otherwise an error code.
    void onAvailability(int result);
    void initFCM();
    void setToken(const char* logLabel, const std::string& token);

    Ref<PushMessaging> service_ = make<PushMessaging>();
    Callback<const std::string&> onInstallationId_;
    std::string pushToken_;
};
