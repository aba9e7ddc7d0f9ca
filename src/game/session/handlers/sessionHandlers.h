// Handlers for the server's status, error, gift and tournament messages. "Request" in a handler's name has no meaning.
#pragma once
#include "game/session/handlers/MessageHandler.h"

/// The server's answer to a ping. It says whether the server is closed for maintenance.
using HandleServerStatusMessage = MessageHandler<protocol::ServerStatusMessage>;
/// The server has refused or failed a request.
using HandleRequestErrorMessage = MessageHandler<protocol::ErrorMessage>;
/// A reward for opening the game through a link.
using HandleRequestClaimOfferOkMessage = MessageHandler<protocol::ClaimOfferOkMessage>;
/// Gifts from friends.
using HandleRequestIncomingItemsOkMessage = MessageHandler<protocol::RequestIncomingItemsOkMessage>;
using HandleRequestLiveEventLeaderboardsOkMessage = MessageHandler<protocol::LiveEventLeaderboardsOkMessage>;
/// The player's tournament position after a round.
using HandleRequestLiveEventScoreUpdateOkMessage = MessageHandler<protocol::LiveEventScoreUpdateOkMessage>;
/// A tournament has ended and the next one begins.
using HandleTournamentEndMessage = MessageHandler<protocol::TournamentEndMessage>;
using HandleRequestPlayerUpdateOkMessage = MessageHandler<protocol::PlayerUpdateOkMessage>;

template <>
void HandleServerStatusMessage::handle();
template <>
void HandleRequestErrorMessage::handle();
template <>
void HandleRequestClaimOfferOkMessage::handle();
template <>
void HandleRequestIncomingItemsOkMessage::handle();
template <>
void HandleRequestLiveEventLeaderboardsOkMessage::handle();
template <>
void HandleRequestLiveEventScoreUpdateOkMessage::handle();
template <>
void HandleTournamentEndMessage::handle();
template <>
void HandleRequestPlayerUpdateOkMessage::handle();
