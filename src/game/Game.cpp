#include "game/Game.h"

#include "game/GameManager.h"
#include "game/dialogs/DialogsManager.h"
#include "game/models/FacebookData.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/models/offers/FreebiesManager.h"
#include "game/models/offers/OfferManager.h"
#include "game/models/roomClasses/Room.h"
#include "game/screens/GameScreen.h"
#include "game/screens/IScreen.h"
#include "game/sosTrace.h"
#include "game/utils/ConnectionManager.h"
#include "game/utils/ServerConnection.h"
#include "game/utils/WatchdogContainer.h"
#include "game/utils/analytics/AnalyticsManager.h"
#include "runtime/core/time.h"

namespace {

constexpr std::size_t HISTORY_DEPTH = 2;

struct Root : Object {
    Weak<Game> game;
};

}

Game::Game()
{
    shared<Root>()->game = this;
    sosTrace("Game.Game", SOSLog::DEBUG);
    ConnectionManager::instance(); // hears from now on what has been paid
    addEventListener(ConnectionManager::SIGN_IN_COMPLETE_EVENT, {this, [this] { isSignInComplete_ = true; }});
    gameManager()->watchdogs()->initialize(this);
    gameManager()->giftsModel(); // asks for gifts after each sign-in
}

Game::~Game() = default;

Game* Game::current()
{
    return shared<Root>()->game;
}

void Game::loadGame()
{
    sosTrace("Game.loadGame", SOSLog::DEBUG);
    ConnectionManager::instance()->sendUnsent();
    gameManager()->analyticsManager()->resetDDNASessionID();
    DialogsManager::closeAll();
    if (const Ref<ServerConnection> connection = ServerConnection::current())
        connection->close();
    gameManager()->watchdogs()->connectionWatchdog()->reset();
    gameManager()->giftsModel()->clear();
    FacebookData::instance()->clear();
    gameManager()->offerManager()->clean();
    gameScreen_ = nullptr;
}

void Game::setCurrentScreen(IScreen* screen)
{
    currentScreen_ = screen;
}

void Game::showGameScreen()
{
    sosTrace("Game.showScreen > newScreen : GameScreen", SOSLog::DEBUG);
    gameScreen_ = make<GameScreen>();
}

void Game::clean()
{
    ConnectionManager* connectionManager = ConnectionManager::instance();
    connectionManager->sendUnsent();
    isSignInComplete_ = false;
    Room::setCurrent(nullptr);
    Player::setCurrent(nullptr);
    connectionManager->cancelPlayerUpdate();
    connectionManager->cancelClientDataSave();
    FacebookData::instance()->clear();
    gameManager()->giftsModel()->clear();
    gameManager()->freebiesManager()->clean();
    gameManager()->chestsData()->cleanChests();
    gameManager()->offerManager()->clean();
}

std::string Game::pathHistory()
{
    std::string text;
    if (const Game* game = current())
        for (const std::string& entry : game->history_)
            text += (text.empty() ? "" : ", ") + entry;
    return text;
}

void Game::addToHistory(const std::string& value)
{
    Game* game = current();
    if (!game)
        return;
    game->history_.push_back(std::to_string(uptime()) + ":" + value);
    if (game->history_.size() > HISTORY_DEPTH)
        game->history_.erase(game->history_.begin());
}
