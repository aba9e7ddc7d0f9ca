#include "game/features/devtools/serviceActions.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/GameManager.h"
#include "game/core/StringUtils.h"
#include "game/features/chests/ChestTakeOutCommand.h"
#include "game/features/chests/ChestsView.h"
#include "game/features/collections/CollectionPageRewardDialog.h"
#include "game/features/lobby/LobbyUI.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/features/round/GameScreen.h"
#include "game/features/social/FriendsManager.h"
#include "game/features/tournament/ShowTournamentEndAndReload.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/logging/SaveHTMLLog.h"
#include "game/logging/SendLog.h"
#include "game/models/FacebookData.h"
#include "game/models/GameHintsManager.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/Collection.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/game/GameData.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/models/offers/OfferManager.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/room/Room.h"
#include "game/models/tournament/TournamentData.h"
#include "game/net/ClientDataManager.h"
#include "game/net/ConnectionManager.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/SharedObjectManager.h"
#include "game/session/ReconnectDialog.h"
#include "game/store/PurchaseJournal.h"
#include "game/ui/dialogs/DialogsManager.h"

namespace {

constexpr const char* SOURCE = "debug";
constexpr std::array POWERUP_TYPES{Powerup::X2, Powerup::DAUB, Powerup::DOUBLE_DAUB, Powerup::TRIPLE_DAUB,
    Powerup::CASH, Powerup::XP, Powerup::INSTABINGO, Powerup::SCORE};
constexpr std::int64_t LOGOUT_DELAY = 1500; // ms; gives the client time to send the emptied account

Resettable<std::size_t> powerupIndex{0};

void sendPlayerUpdate()
{
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
}

void markFirstStart()
{
    SharedObjectManager::instance()->setSharedProperty(Constants::SHARED_PROPERTY_FIRST_START, true);
}

void setXp(std::uint64_t xp)
{
    Player* player = Player::current();
    player->setXpCount(std::uint32_t(std::min<std::uint64_t>(xp, UINT32_MAX)));
    player->setXpLevel(gameManager()->gameData()->getLevelForXp(player->xpCount()));
}

std::string offerInfoText(const OfferItem* offer)
{
    const OfferManager* offers = gameManager()->offerManager();
    const OfferItem* current = offers->currentOffer();
    return "current offer: " + (current ? current->id + ", " + current->title : "no") + "\n\n"
        + offers->debugChangeTimerInfo()
        + "\n\n lastSignInTime: " + StringUtils::getDateString(std::int32_t(gameManager()->lastSignInTime()))
        + " , lastPurchaseTime: " + StringUtils::getDateString(std::int32_t(gameManager()->lastPaymentTime()))
        + "\n\n OFFER INFO: \n" + offer->toString() + "\n\n CHECKS: "
        + offers->debugGetOfferStatusString(offer) + "\n\n " + offers->debugGetOfferClientDataString(offer);
}

}

GameScreen* playableGameScreen()
{
    return Player::current() && Room::current() ? GameScreen::current() : nullptr;
}

namespace serviceActions {

void skipTutorFirstLevel()
{
    Player::current()->setGamesCount(1);
    gameManager()->tutorialManager()->skipTutorFirstLevel();
    markFirstStart();
    sendPlayerUpdate();
}

void tutorIncreaseRound()
{
    Player* player = Player::current();
    player->setGamesCount(player->gamesCount() + 1);
    gameManager()->tutorialManager()->skipTutorFirstLevel();
    if (player->gamesCount() > TutorialManager::TUTORIAL_GAMES_COUNT)
        gameManager()->tutorialManager()->skipTutor();
    markFirstStart();
    sendPlayerUpdate();
}

void skipTutor()
{
    gameManager()->tutorialManager()->skipTutor();
    markFirstStart();
}

void addCoins(std::int32_t amount)
{
    Player* player = Player::current();
    if (std::int64_t(player->cashCount()) + amount < 0) {
        player->setReservedCashCount(0);
        player->setCashCount(0, SOURCE);
    } else {
        player->setReservedCashCount(player->reservedCashCount() + amount);
        player->updateCashCount(amount, SOURCE);
    }
    sendPlayerUpdate();
}

void addDust(std::int32_t amount)
{
    Player* player = Player::current();
    if (std::int64_t(player->dustCount()) + amount < 0) {
        player->setReservedDustCount(0);
        player->setDustCount(0, SOURCE);
    } else {
        player->setReservedDustCount(player->reservedDustCount() + amount);
        player->updateDustCount(amount, SOURCE);
    }
    sendPlayerUpdate();
}

void changePowerups(std::int32_t count)
{
    PowerupModel* model = gameManager()->powerupModel();
    for (std::int32_t added = 0; added < count; ++added) {
        model->addPowerup(POWERUP_TYPES[powerupIndex], 1, SOURCE);
        powerupIndex = (powerupIndex + 1) % POWERUP_TYPES.size();
    }
    for (std::int32_t removed = 0; removed > count; --removed)
        model->debugRemovePowerup();
    model->sendUpdate();
}

void changeDaubHints(std::int32_t amount)
{
    GameHintsManager* hints = gameManager()->gameHintsManager();
    hints->add(std::max(amount, -hints->purchasedDaubHint()));
}

void increaseLevel()
{
    Player* player = Player::current();
    setXp(player->getXpForNextLevel());
    if (player->gamesCount() == 0)
        player->setGamesCount(1);
    sendPlayerUpdate();
}

void increaseLtv()
{
    Player::current()->setLifetimeValue(Player::current()->lifetimeValue() + 5);
    sendPlayerUpdate();
}

void setPlayerStartPack()
{
    Player* player = Player::current();
    skipTutor();
    player->setGamesCount(10);
    addCoins(10000);
    for (int step = 0; step < 10; ++step)
        setXp(player->xpCount() + player->getXpForNextLevel());
    refreshLobby();
    sendPlayerUpdate();
    make<UpdateLobbyBarsTrueValue>(0.1)->execute();
}

void refreshLobby()
{
    if (GameScreen* screen = playableGameScreen(); screen && screen->state() != GameScreen::STATE_IN_GAME)
        screen->debugReCreateLobbyUI();
}

void createChest(std::int32_t type)
{
    gameManager()->chestsData()->debugCreateNewAwardChest(type);
    const GameScreen* screen = playableGameScreen();
    ChestsView* row = screen && screen->lobbyUI() ? screen->lobbyUI()->chestsView() : nullptr;
    if (row && row->state() != ChestsView::State::lobby && row->state() != ChestsView::State::init)
        row->takeOutNewAwardChests();
}

void openFreeChest()
{
    const Ref<ChestData> chest = ChestData::create(protocol::PREMIUM);
    chest->fillFreePremiumChest();
    make<ChestTakeOutCommand>(chest.get(), nullptr, nullptr, true, ChestTakeOutCommand::DEBUG)->execute();
}

void forceOffer(OfferItem* offer)
{
    OfferManager* offers = gameManager()->offerManager();
    offers->refresh();
    offers->cleanOfferClientData(offer);
    offers->showDialog(offer, true, false, true, true);
}

void showOfferInfo(OfferItem* offer)
{
    OfferManager* offers = gameManager()->offerManager();
    const Callback<> cleanClientData{
        offers, [offers, offer = Ref(offer)] { offers->cleanOfferClientData(offer); }};
    const auto dialog = make<ReconnectDialog>(ReconnectDialog::TYPE_INFO, "", offerInfoText(offer),
        std::nullopt, cleanClientData, "reset this client data");
    const auto resetCurrentOffer = [offers, dialog = dialog.get()] {
        offers->debugResetCurrentOffer();
        offers->refresh();
        dialog->close();
    };
    dialog->setProperties(
        ReconnectDialog::smallText("reset current and refresh", {dialog, resetCurrentOffer}));
    DialogsManager::addDialog(dialog, true, true);
}

void showCollectionCompleted()
{
    const Collection* collection = gameManager()->collectionsData()->getCurrentCollection();
    if (CollectionPage* page = collection ? collection->getCurrentPage() : nullptr)
        DialogsManager::addDialog(make<CollectionPageRewardDialog>(page));
}

void addDebugFriends()
{
    FriendsManager::DEBUG_MODE = true;
    GiftsModel::DEBUG_MODE = true;
    FacebookData::instance()->debugInjectFakeFriends(5, 3);
}

void addDebugGifts(int count)
{
    GiftsModel::DEBUG_MODE = true;
    gameManager()->giftsModel()->debugAddGifts(count);
}

void delayShowTourneyEnd(std::int64_t milliseconds)
{
    timers.once(milliseconds, always([] {
        if (!playableGameScreen())
            return;
        gameManager()->tournamentData()->debugCreateTournamentResultToShow();
        make<ShowTournamentEndAndReload>()->execute();
    }));
}

void sendLog()
{
    make<SendLog>("log_service_" + SaveHTMLLog::getDateString(false) + "_" + Player::playerId(""),
        SaveHTMLLog::getHTMLString())
        ->execute();
}

void clearProfile()
{
    GameManager* game = gameManager();
    game->connectionManager()->purchaseJournal()->dropGranted(Player::current()->playerId());
    game->tutorialManager()->resetTutor();
    game->clearPlayerID();
    game->clearPasswordHash();
    game->chestsData()->cleanChests();
    const auto logOut = [] { Game::dispatchEvent(Game::FACEBOOK_LOGOUT_EVENT); };
    if (PlatformServices::isCanvas()) {
        // The page signs in to the same account again, so the account itself is emptied.
        Player::current()->cleanAll();
        sendPlayerUpdate();
        game->clientDataManager()->cleanAll();
        timers.once(LOGOUT_DELAY, always(logOut));
    } else {
        logOut();
    }
    SharedObjectManager::instance()->clean();
}

}
