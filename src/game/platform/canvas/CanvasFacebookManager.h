// The social network around the game's web page, where the player has logged in before the game starts.
#pragma once
#include "game/platform/FacebookManagerBase.h"

class CanvasFacebookManager : public FacebookManagerBase {
public:
    bool isConnected() override;
    void dialog(const std::string& method, const Value& parameters = {},
        const Callback<const Value&>& callback = {}) override;
    void openSession() override { }
    void startMeRequest() override;
    void logOut() override { }
    std::string facebookId() override;
    std::string accessToken() override;
    std::string graphApiVersion() override { return "v3.2"; }
    bool hasUserFriendsPermission() override { return hasFriendsPermission_; }
    void requestUserFriendsPermission(const Callback<>& onSuccess, const Callback<>& onFail) override;
    void showInviteDialog() override;
    void likePage() override;

    /// Asks the player again for permissions, such as "user_friends,user_photos". `callback` is called when he lets the
    /// game see his friends.
    void rerequestPermissions(
        const std::string& permissions, const Callback<>& callback = {}, const Callback<>& onFail = {});

private:
    void callPage(
        const std::string& function, const Value& parameters, const Callback<const Value&>& callback);
    /// `missing` is called when the network answers that the game may not see the player's friends.
    void queryPermissions(const Callback<>& onSuccess, const Callback<>& missing, const Callback<>& onFail);
    void readPermissions(const std::string& answer);

    bool hasFriendsPermission_ = false;
};
