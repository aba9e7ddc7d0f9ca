// The social network as the game uses it. How a log-in went is told by Game's events.
#pragma once
#include "runtime/core/Callback.h"
#include "runtime/storage/Value.h"

class IFacebookManager {
public:
    virtual ~IFacebookManager() = default;

    /// Whether there is a session that can be used.
    virtual bool isConnected() = 0;
    /// Opens a dialog of the network, such as "apprequests" or "pay". `callback` takes what it answers; a player who
    /// only closes a request answers with nothing.
    virtual void dialog(const std::string& method, const Value& parameters = {},
        const Callback<const Value&>& callback = {}) = 0;
    virtual void openSession() = 0;
    /// Asks who the player is.
    virtual void startMeRequest() = 0;
    virtual void logOut() = 0;
    /// Empty while it is not known.
    virtual std::string facebookId() = 0;
    virtual std::string accessToken() = 0;
    /// The first part of the path of every question to the network.
    virtual std::string graphApiVersion() = 0;
    /// Posts a link to the player's feed. The callback gets whether the network accepted it.
    virtual void share(const std::string& opengraphURL, const std::string& message = {},
        const Callback<bool>& onDone = {}) = 0;
    /// Posts a framed screenshot with the player's tournament place. `callback` runs once the upload has started.
    virtual void postTournamentPhoto(const Callback<>& callback, std::uint32_t place) = 0;
    /// The game's own id there.
    virtual std::string getAppID() = 0;
    virtual bool hasUserFriendsPermission() = 0;
    /// Asks the player to let the game see his friends. One of the two is called.
    virtual void requestUserFriendsPermission(const Callback<>& onSuccess, const Callback<>& onFail) = 0;
    /// For friends who do not play yet.
    virtual void showInviteDialog() = 0;
    /// Asks the web page for its like box. Does nothing on mobile devices.
    virtual void likePage() { }
};
