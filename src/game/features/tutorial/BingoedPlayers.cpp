#include "game/features/tutorial/BingoedPlayers.h"

#include "game/models/Player.h"
#include "runtime/core/random.h"

namespace {

constexpr std::uint64_t FIRST_GUEST_ID = 1000;
constexpr std::size_t GUEST_IDS = 1125;

bool isOnSocialNetwork(const protocol::PlayerMessage& player)
{
    return !player.facebook_id_string().empty() && player.facebook_id_string() != "0";
}

protocol::PlayerBingoedMessage generateGuest()
{
    protocol::PlayerBingoedMessage message;
    const std::uint64_t id = FIRST_GUEST_ID + std::uint64_t(randomIndex(GUEST_IDS));
    message.mutable_player()->set_player_id(id);
    message.mutable_player()->set_first_name("Guest " + std::to_string(id));
    return message;
}

}

void BingoedPlayers::fill(const protocol::PlayerBingoedMessage& message)
{
    const auto raise = [](std::uint32_t& highest, std::uint32_t value) {
        highest = std::max(highest, value);
    };
    raise(infoPanelAverageBingosLeft, message.room().bingos_left());
    raise(infoPanelAveragePlayersCount, message.room().players_count());
    raise(infoPanelAverageCardsCount, message.room().cards_count());

    const Player* player = Player::current();
    const std::uint64_t id = message.player().player_id();
    if (!player || !id || id == player->playerId() || !poolBingoedUsersIdsCash_.insert(id).second)
        return;
    Queue& queue = isOnSocialNetwork(message.player()) ? poolBingoedFacebookUsers_ : poolBingoedGuestUsers_;
    queue.push_back(message);
}

protocol::PlayerBingoedMessage BingoedPlayers::take(double facebookUserRatio)
{
    const bool social = randomDouble() < facebookUserRatio && !poolBingoedFacebookUsers_.empty();
    Queue& queue = social ? poolBingoedFacebookUsers_ : poolBingoedGuestUsers_;
    if (queue.empty())
        return generateGuest();
    protocol::PlayerBingoedMessage message = std::move(queue.front());
    queue.pop_front();
    poolBingoedUsersIdsCash_.erase(message.player().player_id());
    return message;
}
