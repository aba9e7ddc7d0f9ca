/*
 * Answers from the player's count of games how far he has come in the tutorial, and collects other
 * players' wins until `stop` clears them.
 */
#include "game/models/TutorialManager.h"

#include "game/models/Player.h"
#include "game/models/powerups/Powerup.h"

void TutorialManager::handleSignInOkMessage(const protocol::SignInOkMessage& message)
{
    playerGamesCountAtStart_ = message.player().games_count();
}

bool TutorialManager::isPowerupStepPassed() const
{
    constexpr std::uint32_t roundsToLearnIt = 3;
    // Games played before this sign-in settle it at once; otherwise the step must be completed or
    // three rounds reached.
    return isPowerupStepPassed_ || playerGamesCountAtStart_ > 0
        || (Player::current() && Player::current()->gamesCount() >= roundsToLearnIt);
}

std::string TutorialManager::getPowerup(int index) const
{
    static const std::array<std::vector<std::string>, TUTORIAL_GAMES_COUNT> rounds{
        {{}, {Powerup::CASH}, {Powerup::DOUBLE_DAUB, Powerup::XP}, {Powerup::SCORE, Powerup::INSTABINGO},
            {Powerup::XP, Powerup::X2, Powerup::SCORE, Powerup::XP}}};
    // A negative index turns into a huge one and so gets the default. Round 2, use 1 gives `XP`.
    const std::size_t round = Player::current() ? Player::current()->gamesCount() : 0, use(index);
    return round < rounds.size() && use < rounds[round].size() ? rounds[round][use] : Powerup::DAUB;
}

void TutorialManager::fillPlayerBingoedMessagePool(const protocol::PlayerBingoedMessage& message)
{
    const std::uint64_t id = message.player().player_id();
    const bool known = std::ranges::any_of(
        playerBingoedMessagePool_, [id](const auto& kept) { return kept.player().player_id() == id; });
    // Keeps one win per player, and none without an id or from the player himself.
    if (id && !known && !(Player::current() && Player::current()->playerId() == id))
        playerBingoedMessagePool_.push_back(message);
}
