#include "game/models/TutorialManager.h"

#include "game/models/Player.h"

void TutorialManager::handleSignInOkMessage(const protocol::SignInOkMessage& message)
{
    playerGamesCountAtStart_ = message.player().games_count();
}

void TutorialManager::fillPlayerBingoedMessagePool(const protocol::PlayerBingoedMessage& message)
{
    const std::uint64_t id = message.player().player_id();
    const bool known = std::ranges::any_of(
        playerBingoedMessagePool_, [id](const auto& kept) { return kept.player().player_id() == id; });
    if (id && !known && !(Player::current() && Player::current()->playerId() == id))
        playerBingoedMessagePool_.push_back(message);
}
