#include "game/models/LiveEventLeaderboardPosition.h"

#include "game/models/Player.h"

namespace {

// Keeps sums and differences of ranks within an int.
constexpr std::uint32_t HIGHEST_RANK = 1'000'000'000;

}

LiveEventLeaderboardPosition::LiveEventLeaderboardPosition(
    const protocol::LiveEventLeaderboardPositionMessage& message)
    : record_{.dummy = false,
          .facebookId = message.player().facebook_id_string(),
          .firstName = message.player().first_name(),
          .lastName = message.player().last_name(),
          .avatarUrl = Player::getAlternativeAvatarURL(message.player()),
          .score = double(message.live_event_score()),
          .rank = int(std::min(message.live_event_rank(), HIGHEST_RANK))}
{
}

Ref<LiveEventLeaderboardPosition> LiveEventLeaderboardPosition::copy() const
{
    auto copy = make<LiveEventLeaderboardPosition>();
    copy->record_ = record_;
    return copy;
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
