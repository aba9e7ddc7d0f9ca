// What the server tells beside the rounds: how it is, what it refuses, gifts, and the tournament.
#pragma once
#include "game/session/handlers/MessageHandler.h"

using HandleServerStatusMessage = MessageHandler<protocol::ServerStatusMessage>;
/// The server refuses or has failed to do something.
using HandleRequestErrorMessage = MessageHandler<protocol::ErrorMessage>;
/// A present for opening the game through a link.
using HandleRequestClaimOfferOkMessage = MessageHandler<protocol::ClaimOfferOkMessage>;
/// Gifts of friends.
using HandleRequestIncomingItemsOkMessage = MessageHandler<protocol::RequestIncomingItemsOkMessage>;
using HandleRequestLiveEventLeaderboardsOkMessage = MessageHandler<protocol::LiveEventLeaderboardsOkMessage>;
/// Where the player stands after his round.
using HandleRequestLiveEventScoreUpdateOkMessage = MessageHandler<protocol::LiveEventScoreUpdateOkMessage>;
/// One tournament is over, the next one begins.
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
