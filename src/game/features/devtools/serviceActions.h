// The service dialog's actions on the player and the game. They change the client's models without asking the server.
#pragma once

class GameScreen;
class OfferItem;

/// Returns the game screen, or null while another screen is shown or no player is in a room.
GameScreen* playableGameScreen();

/// All but sendLog() need a signed-in player.
namespace serviceActions {

// Tutorial
void skipTutorFirstLevel();
void tutorIncreaseRound();
void skipTutor();

// Counters. None goes below 0.
void addCoins(std::int32_t amount);
void addDust(std::int32_t amount);
/// A positive count adds that many power-ups, cycling through the types. A negative count removes that
/// many of every type.
void changePowerups(std::int32_t count);
void changeDaubHints(std::int32_t amount);
void increaseLevel();
void increaseLtv();
void setPlayerStartPack();
/// Rebuilds the lobby, unless a round is shown.
void refreshLobby();

// Chests, offers, collections
void createChest(std::int32_t type);
void openFreeChest();
void forceOffer(OfferItem* offer);
void showOfferInfo(OfferItem* offer);
void showCollectionCompleted();

// Friends, gifts, tournaments
void addDebugFriends();
void addDebugGifts(int count);
void delayShowTourneyEnd(std::int64_t milliseconds);

void sendLog();
/// Resets the player and this device, and reloads the game.
void clearProfile();

}
