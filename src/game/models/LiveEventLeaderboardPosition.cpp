#include "game/models/LiveEventLeaderboardPosition.h"

#include "game/models/Player.h"
#include "runtime/core/numbers.h"

LiveEventLeaderboardPosition::LiveEventLeaderboardPosition(
    const protocol::LiveEventLeaderboardPositionMessage& message)
    : record_{.dummy = false,
          .facebookId = message.player().facebook_id_string(),
          .firstName = message.player().first_name(),
          .lastName = message.player().last_name(),
          .avatarUrl = Player::getAlternativeAvatarURL(message.player()),
          .score = double(message.live_event_score()),
          .rank = toInt32(message.live_event_rank())}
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
