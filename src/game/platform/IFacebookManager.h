// The game's interface to the social network. Login results are dispatched as Game events.
#pragma once
#include "runtime/core/Callback.h"
#include "runtime/storage/Value.h"

class IFacebookManager {
public:
    virtual ~IFacebookManager() = default;

    /// Whether the player is logged in to the network.
    virtual bool isConnected() = 0;
    /// Opens one of the network's dialogs: "apprequests" sends a request to friends, "pay" buys a store item.
    /// `callback` receives the result. If the player dismisses the dialog, the result is empty for "apprequests"; for
    /// "pay" its "status" is not "completed".
    virtual void dialog(const std::string& method, const Value& parameters = {},
        const Callback<const Value&>& callback = {}) = 0;
    /// Asks the player to log in, unless they are logged in already.
    virtual void openSession() = 0;
    /// Requests the player's profile. Dispatches Game::FACEBOOK_ME_REQUEST_COMPLETED_EVENT when facebookId() is known.
    virtual void startMeRequest() = 0;
    virtual void logOut() = 0;
    /// The player's id on the network. Empty until known.
    virtual std::string facebookId() = 0;
    /// The token that authorizes API calls for the player. Empty if they are not logged in.
    virtual std::string accessToken() = 0;
    /// The version prefix of all API paths.
    virtual std::string graphApiVersion() = 0;
    /// Posts a link to the player's feed. The callback gets whether the network accepted it.
    virtual void share(const std::string& opengraphURL, const std::string& message = {},
        const Callback<bool>& onDone = {}) = 0;
    /// Posts a framed screenshot with the player's tournament place. `callback` runs when the upload starts.
    virtual void postTournamentPhoto(const Callback<>& callback, std::uint32_t place) = 0;
    /// The game's app id on the network.
    virtual std::string getAppID() = 0;
    virtual bool hasUserFriendsPermission() = 0;
    /// Requests access to the player's friend list, and calls one of the two callbacks.
    virtual void requestUserFriendsPermission(const Callback<>& onSuccess, const Callback<>& onFail) = 0;
    /// Invites friends who do not play yet.
    virtual void showInviteDialog() = 0;
    /// Asks the embedding web page to show its "Like" dialog. Does nothing on mobile devices.
    virtual void likePage() { }
};
