#include "game/platform/mobile/MobileFacebookManager.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/logging/sosTrace.h"
#include "game/models/FacebookData.h"
#include "runtime/device/Application.h"
#include "runtime/storage/json.h"

MobileFacebookManager::MobileFacebookManager() : network_(make<SocialNetwork>(Constants::SOCIAL_HOST()))
{
    shared<Application>()->addEventListener(Application::INVOKE, {this, [](const std::string& link) {
        sosTrace("FB DEBUG: invoked by " + SOSLog::withoutValues(link), SOSLog::ERROR);
    }});
    takeSession(); // reuses the login of an earlier run
    startTimer_ = timers.once(1, {this, &MobileFacebookManager::onStarted});
}

void MobileFacebookManager::onStarted()
{
    takeSession();
    if (isConnected())
        Game::dispatchEvent(Game::FACEBOOK_SESSION_OPENED_EVENT);
}

void MobileFacebookManager::takeSession()
{
    accessToken_ = network_->token();
    facebookId_ = network_->playerId();
    profileFailed_ = false;
    SOSLog::hide(accessToken_);
}

void MobileFacebookManager::openSession()
{
    if (!isConnected() || profileFailed_)
        network_->logIn({this, &MobileFacebookManager::onLogIn});
}

void MobileFacebookManager::onLogIn(SocialNetwork::LogIn result)
{
    if (result == SocialNetwork::LogIn::failed) {
        sosTrace("FB DEBUG: login error: " + network_->error());
        Game::dispatchEvent(Game::FACEBOOK_SESSION_ERROR_EVENT);
    } else if (result == SocialNetwork::LogIn::cancelled) {
        sosTrace("FB DEBUG: login cancelled");
        Game::dispatchEvent(Game::FACEBOOK_SESSION_DENY_EVENT);
    } else {
        sosTrace("FB DEBUG: logged in, user id: " + network_->playerId());
        for (const std::string& permission : network_->permissions())
            sosTrace("FB DEBUG: granted permission: " + permission);
        for (const std::string& permission : network_->declinedPermissions())
            sosTrace("FB DEBUG: declined permission: " + permission);
        onStarted();
    }
}

void MobileFacebookManager::startMeRequest()
{
    // Cancel the pending FACEBOOK_SESSION_OPENED_EVENT: on that event, Game clears the friends fetched here.
    timers.stop(startTimer_);
    FacebookData::instance()->clearAndInit();
    network_->callApi("/" + graphApiVersion() + "/me", "fields=name,picture&metadata=0",
        {this, [this, token = accessToken_](const std::string& answer) {
        if (token == accessToken_) // or else the player has logged out or in again
            onMe(answer);
    }});
}

void MobileFacebookManager::onMe(const std::string& answer)
{
    sosTrace("FB DEBUG: me: " + answer, SOSLog::ERROR);
    // A missing or invalid response is treated like one without an id.
    const Value me = tryParseJson(answer);
    profileFailed_ = !me["id"].isSet();
    if (!profileFailed_) {
        facebookId_ = me["id"].toText();
        return Game::dispatchEvent(Game::FACEBOOK_ME_REQUEST_COMPLETED_EVENT);
    }
    // If the network cannot be reached, the game server can still check the token. Without it, the player would be
    // signed in as a new guest.
    if (network_->tokenRejected())
        accessToken_.clear();
    Game::dispatchEvent(Game::FACEBOOK_ME_REQUEST_ERROR_EVENT);
}

void MobileFacebookManager::logOut()
{
    network_->logOut();
    takeSession();
    Game::dispatchEvent(Game::FACEBOOK_LOGOUT_EVENT);
}

bool MobileFacebookManager::hasUserFriendsPermission()
{
    return network_->permits(FRIENDS_PERMISSION);
}

void MobileFacebookManager::requestUserFriendsPermission(
    const Callback<>& onSuccess, const Callback<>& onFail)
{
    network_->logIn({this, [this, onSuccess, onFail](SocialNetwork::LogIn result) {
        if (result == SocialNetwork::LogIn::done)
            takeSession();
        const bool granted = result == SocialNetwork::LogIn::done && hasUserFriendsPermission();
        (granted ? onSuccess : onFail)();
    }});
}

void MobileFacebookManager::dialog(
    const std::string&, const Value& parameters, const Callback<const Value&>& callback)
{
    network_->sendRequest(parameters["title"].toText(), parameters["message"].toText(), {},
        {this, [callback](const Value& answer) {
        sosTrace(answer.isPresent() ? "FB DEBUG: dialog answered" : "FB DEBUG: dialog closed");
        callback(answer);
    }});
}

void MobileFacebookManager::showInviteDialog()
{
    dialog("apprequests",
        Value::object({{"title", INVITATION_TITLE}, {"message", Constants::INVITE_FACEBOOK_MESSAGE}}));
}
