// The names by which servers reach this installation of the game.
#pragma once
#include "runtime/device/PushMessaging.h"

class FCMMessaging : public Object {
public:
    /// `named` hears the id of the installation, when the device has the services that carry messages.
    /// `previousToken` stays in use until the new one arrives.
    FCMMessaging(Callback<const std::string&> named, std::string previousToken);

    /// Empty until it has arrived.
    const std::string& pushToken() const { return pushToken_; }

private:
    void onAvailability(int result);
    void initFCM();
    void onToken(const std::string& token);

    Ref<PushMessaging> service_ = make<PushMessaging>();
    Callback<const std::string&> named_;
    std::string pushToken_;
};
