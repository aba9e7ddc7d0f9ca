// The social network integration on mobile devices, where logging in is optional.
#pragma once
#include "game/platform/FacebookManagerBase.h"
#include "runtime/core/Timers.h"
#include "runtime/device/SocialNetwork.h"

class MobileFacebookManager : public FacebookManagerBase {
public:
    MobileFacebookManager();

    bool isConnected() override { return !accessToken_.empty(); }
    /// Asks the player whether to send a request to all friends. `parameters` has the "title" and "message" of the
    /// request. `method` is ignored.
    void dialog(const std::string& method, const Value& parameters = {},
        const Callback<const Value&>& callback = {}) override;
    /// Also asks if the last profile request failed, because the login may have become invalid.
    void openSession() override;
    void startMeRequest() override;
    void logOut() override;
    std::string facebookId() override { return facebookId_; }
    std::string accessToken() override { return accessToken_; }
    std::string graphApiVersion() override { return "v3.1"; }
    bool hasUserFriendsPermission() override;
    void requestUserFriendsPermission(const Callback<>& onSuccess, const Callback<>& onFail) override;
    /// Calls dialog() with the text of an invitation.
    void showInviteDialog() override;

    /// The service that logs the player in and sends requests to friends.
    SocialNetwork* network() const { return network_; }

private:
    void onStarted();
    void onLogIn(SocialNetwork::LogIn result);
    void onMe(const std::string& answer);
    void takeSession();

    Ref<SocialNetwork> network_;
    std::string accessToken_;
    std::string facebookId_;
    bool profileFailed_ = false;
    TimerId startTimer_ = 0;
};
