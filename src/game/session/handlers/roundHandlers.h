// Handlers for the server's room and round messages. "Request" in a handler's name has no meaning.
#pragma once
#include "game/session/handlers/MessageHandler.h"

/// The player has joined a room, possibly without requesting it.
using HandleRequestJoinOkMessage = MessageHandler<protocol::JoinOkMessage>;
using HandleRequestLeaveOkMessage = MessageHandler<protocol::LeaveOkMessage>;
/// The countdown to the next round has begun.
using HandleRoundStateMessage = MessageHandler<protocol::RoundStateMessage>;
/// The player has received the purchased cards.
using HandleRequestBuyCardsOkMessage = MessageHandler<protocol::BuyCardsOkMessage>;
/// A player in the room has bought cards.
using HandleRequestPlayerBoughtCardsMessage = MessageHandler<protocol::PlayerBoughtCardsMessage>;
using HandleRequestRoundStartedMessage = MessageHandler<protocol::RoundStartedMessage>;
using HandleBallMessage = MessageHandler<protocol::BallMessage>;
/// The player's bingo claim is valid.
using HandleRequestBingoOkMessage = MessageHandler<protocol::BingoOkMessage>;
/// The player's bingo claim is invalid.
using HandleRequestBadBingoMessage = MessageHandler<protocol::BadBingoMessage>;
/// A player has won a bingo, possibly the local player.
using HandleRequestPlayerBingoedMessage = MessageHandler<protocol::PlayerBingoedMessage>;
using HandleRequestRoundOverMessage = MessageHandler<protocol::RoundOverMessage>;

template <>
void HandleRequestJoinOkMessage::handle();
template <>
void HandleRequestLeaveOkMessage::handle();
template <>
void HandleRoundStateMessage::handle();
template <>
void HandleRequestBuyCardsOkMessage::handle();
template <>
void HandleRequestPlayerBoughtCardsMessage::handle();
template <>
void HandleRequestRoundStartedMessage::handle();
template <>
void HandleBallMessage::handle();
template <>
void HandleRequestBingoOkMessage::handle();
template <>
void HandleRequestBadBingoMessage::handle();
template <>
void HandleRequestPlayerBingoedMessage::handle();
template <>
void HandleRequestRoundOverMessage::handle();
