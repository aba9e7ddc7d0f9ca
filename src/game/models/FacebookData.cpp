#include "game/models/FacebookData.h"

void FacebookData::parseSignInMessage(const protocol::SignInOkMessage& message)
{
    invitedPlayers_.assign(message.invited_players().begin(), message.invited_players().end());
    giftedPlayers_.assign(message.gifted_players().begin(), message.gifted_players().end());
    const auto& full = message.full_queue_facebook_ids_string();
    fullQueueFacebookIds_.assign(full.begin(), full.end());
}
