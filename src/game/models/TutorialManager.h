// How far the player has come in the rounds that teach him the game.
#pragma once
#include "runtime/core/EventDispatcher.h"

class View;

class TutorialManager : public EventDispatcher {
public:
    static constexpr std::uint32_t TUTORIAL_GAMES_COUNT = 5;
    /// In his first rounds the hints on his cards are free, and only the very first ones are as strong as later.
    static constexpr std::uint32_t TUTORIAL_HINTS_ROUNDS_COUNT = 8;
    static constexpr std::uint32_t TUTORIAL_HINTS_FULL_ALPHA_ROUNDS_COUNT = 3;

    /// The player has signed in, and his models are filled.
    void handleSignInOkMessage(const protocol::SignInOkMessage& message);
    std::uint32_t playerGamesCountAtStart() const { return playerGamesCountAtStart_; }

    /// False for a player who begins: he plays by himself until he has had these rounds.
    bool tutorialFirstLevelPassed() const { return playerGamesCountAtStart_ > 0; }
    bool tutorialLevelsPassed() const { return playerGamesCountAtStart_ >= TUTORIAL_GAMES_COUNT; }
    bool allTutorialLevelsPassed() const { return tutorialFirstLevelPassed() && tutorialLevelsPassed(); }

    /// He knows how to fire a power-up.
    bool isPowerupStepPassed() const;
    void completePowerupStep() { isPowerupStepPassed_ = true; }
    /// What the meter is loaded with for the first, the second time and so on.
    std::string getPowerup(int index = 0) const;

    /// He has seen how a tournament ends.
    bool isTourneyResultsHandleStepPassed() const { return true; }
    void completeTourneyResultsHandleStep() { }

    /// The rounds that he wins until then give him a chest of a kind, and with contents, that he can learn from.
    bool isRoundResultsUIStepPassed() const { return true; }
    /// False when there is no slot for it.
    bool createNewChest() { return true; }

    /// A hand that points at a place of the layer, again and again after a pause.
    void showHand(View* /*layer*/, double /*x*/, double /*y*/, double /*playDelay*/ = 1,
        double /*rotation*/ = 0, double /*scaleX*/ = 1, double /*scaleY*/ = 1)
    {
    }
    void hideHand() { }

    // The rounds that he plays by himself

    /// How such a round stands.
    std::uint32_t tutorLevelBingosLeft() const { return 0; }
    std::uint32_t tutorLevelPlayersCount() const { return 0; }
    std::uint32_t tutorLevelCardsCount() const { return 0; }
    /// Calls a ball that falls on his cards, if it can. False without cards.
    static bool addBallToGame() { return false; }
    /// He has paid for so many cards.
    void buyTutorialCard(std::uint32_t /*cardsToPlay*/) { }
    /// When the next one starts, in milliseconds of the server's time; 0 while others still have to win so many bingos.
    std::int64_t roundStartTime() const { return 0; }
    std::uint32_t bingosTimerCount() const { return 0; }
    /// Others who have won before him.
    std::uint32_t winnersCount() const { return 0; }
    /// What a bingo gives him there.
    void addAwardsForBingo(int /*cardIndex*/) { }
    void addPlayerToWinners() { }
    void finishTutorialRound(bool /*win*/) { }
    /// After such a round he gets enough experience for the next step.
    void modifyPlayerXp() { }

    /// The connection is gone: nothing of it goes on by itself.
    void stop() { playerBingoedMessagePool_.clear(); }

    /// Others have won. They are the winners in the rounds that he plays by himself.
    void fillPlayerBingoedMessagePool(const protocol::PlayerBingoedMessage& message);

private:
    std::uint32_t playerGamesCountAtStart_ = 0;
    bool isPowerupStepPassed_ = false;
    std::vector<protocol::PlayerBingoedMessage> playerBingoedMessagePool_;
};
