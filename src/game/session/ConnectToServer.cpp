#include "game/session/ConnectToServer.h"

#include "game/Game.h"
#include "game/analytics/sessionEvents.h"
#include "game/core/Settings.h"
#include "game/logging/logTag.h"
#include "game/logging/sosTrace.h"
#include "game/net/ConnectionManager.h"
#include "game/net/ServerConnection.h"
#include "game/session/ShowNoConnectionDialog.h"

namespace {

std::string describe(const char* problem, const std::string& message)
{
    return problem + (message.empty() ? "" : " Message:" + message);
}

}

void ConnectToServer::startExecution()
{
    tag_ = logTag();
    Game::addEventListener(ConnectionManager::CONNECTION_CLOSED_EVENT, {this, &ConnectToServer::onClosed});
    Game::addEventListener(ConnectionManager::SIGN_IN_COMPLETE_EVENT, {this, &ConnectToServer::onSignedIn});
    Game::addEventListener(ConnectionManager::CONNECTION_ERROR_EVENT,
        {this, [this](const std::string& error) { giveUp(describe("ConnectionError.", error)); }});
    Game::addEventListener(ConnectionManager::SIGN_IN_ERROR_EVENT, {this, &ConnectToServer::onSignInFailed});

    const std::optional<Server> server = Settings::instance()->getPreferredOrRandomServer();
    if (!server)
        return giveUp("serverSettings is null");
    sosTrace(tag_ + " ConnectToServer > " + server->host + ":" + std::to_string(server->port));
    const auto connection = make<ServerConnection>(server->host, server->port, server->useSSL);
    ServerConnection::setCurrent(connection);
    connection->connect();
}

void ConnectToServer::onSignedIn()
{
    dropCallbacks();
    finish();
}

void ConnectToServer::onClosed()
{
    Settings::instance()->avoidLastServer();
    dropCallbacks();
    fail();
}

// The server refuses a valid login, too, while it cannot reach the social network.
void ConnectToServer::onSignInFailed(const std::string& error)
{
    const bool isSocial = ServerConnection::current()->signInRequest().has_facebook_id_string();
    giveUp(describe("Sign in error.", error),
        isSocial ? Constants::TEXT_SOCIAL_SIGN_IN_FAILED : Constants::TEXT_UNABLE_TO_CONNECT);
}

void ConnectToServer::giveUp(const std::string& description, const char* text)
{
    Settings::instance()->avoidLastServer();
    releaseSelf(); // the caller keeps this alive while the dialog is open
    make<ShowNoConnectionDialog>(DDNAReconnectShownEvent::NO_CONNECTION, description,
        ReconnectDialog::TYPE_RECONNECT, Constants::TITLE_UNABLE_TO_CONNECT, text)
        ->execute({this, &ConnectToServer::fail}, {this, &ConnectToServer::fail});
}
