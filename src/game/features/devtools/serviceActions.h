// The service dialog's actions on the player and the game. They change the client's models without asking the server.
#pragma once

class GameScreen;
class OfferItem;

/// Returns the game screen, or null while another screen is shown or the player is not in a room.
GameScreen* playableGameScreen();

/// All but sendLog() need a signed-in player.
namespace serviceActions {

// Tutorial
/// Skips the tutorial's first round.
void skipTutorFirstLevel();
/// Counts one more round as played, as if the player had finished it.
void tutorIncreaseRound();
/// Skips the whole tutorial.
void skipTutor();

// Counters. None goes below 0. "Coins" are cash.
void addCoins(std::int32_t amount);
void addDust(std::int32_t amount);
/// A positive count adds that many power-ups, cycling through the types. A negative count removes that
/// many of every type.
void changePowerups(std::int32_t count);
void changeDaubHints(std::int32_t amount);
void increaseLevel();
/// Adds 5 to the lifetime value: the real money that the player has spent.
void increaseLtv();
/// Skips the tutorial and grants cash and levels.
void setPlayerStartPack();
/// Rebuilds the lobby, unless a round is shown.
void refreshLobby();

// Chests, offers, collections
/// Adds a chest to the lobby's slots, as if it had been won.
void createChest(std::int32_t type);
/// Opens the store's free chest, even if it was claimed before.
void openFreeChest();
/// Shows the offer's dialog, whether or not the player qualifies for it.
void forceOffer(OfferItem* offer);
/// Opens a dialog with the offer's data and the results of the checks that decide whether it is available.
void showOfferInfo(OfferItem* offer);
/// Opens the reward dialog of the collection page that the player is currently filling.
void showCollectionCompleted();

// Friends, gifts, tournaments
void addDebugFriends();
void addDebugGifts(int count);
/// Shows the end of a tournament after a delay.
void delayShowTourneyEnd(std::int64_t milliseconds);

/// Uploads the log to the developers' log server.
void sendLog();
/// Clears the data saved on this device and reloads the game. On mobile devices the game starts over with a new guest.
/// Elsewhere the same account signs in again, but emptied except for its cash and dust.
void clearProfile();

}
