#include "game/models/LiveEventLeaderboardPosition.h"

#include "game/models/Player.h"
#include "runtime/core/numbers.h"

namespace {

// Keeps sums and differences of ranks within an int.
constexpr std::uint32_t HIGHEST_RANK = 1'000'000'000;

}

LiveEventLeaderboardPosition::LiveEventLeaderboardPosition(
    const protocol::LiveEventLeaderboardPositionMessage& message)
    : record_{.dummy = false,
          .playerId = message.player().player_id(),
          .facebookId = message.player().facebook_id_string(),
          .firstName = message.player().first_name(),
          .lastName = message.player().last_name(),
          .avatarUrl = Player::getAlternativeAvatarURL(message.player()),
          .score = double(message.live_event_score()),
          .rank = int(std::min(message.live_event_rank(), HIGHEST_RANK))}
    , xpLevel_(message.player().xp_level())
    , league_(message.live_event_league())
{
}

Ref<LiveEventLeaderboardPosition> LiveEventLeaderboardPosition::copy() const
{
    auto copy = make<LiveEventLeaderboardPosition>();
    copy->record_ = record_;
    return copy;
}

bool LiveEventLeaderboardPosition::ownPosition() const
{
    return Player::current() && Player::current()->playerId() == record_.playerId;
}

std::string LiveEventLeaderboardPosition::toString() const
{
    return "[LiveEventLeaderboardPosition player_id: " + std::to_string(record_.playerId)
        + ", score: " + numberText(record_.score) + ", rank: " + std::to_string(record_.rank) + "]";
}

std::string LiveEventLeaderboardPosition::fullUserName() const
{
    return record_.lastName.empty() ? record_.firstName : record_.firstName + " " + record_.lastName;
}

void LiveEventLeaderboardPosition::setHidden(bool hidden)
{
    if (std::exchange(hidden_, hidden) != hidden)
        dispatchEvent(CHANGE);
}
