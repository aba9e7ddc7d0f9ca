// What the server tells of the room and of the round that is played in it.
#pragma once
#include "game/session/handlers/MessageHandler.h"

/// The player is in a room now. He need not have asked for it.
using HandleRequestJoinOkMessage = MessageHandler<protocol::JoinOkMessage>;
using HandleRequestLeaveOkMessage = MessageHandler<protocol::LeaveOkMessage>;
/// The countdown to the next round has begun.
using HandleRoundStateMessage = MessageHandler<protocol::RoundStateMessage>;
/// The player has got the cards that he has paid for.
using HandleRequestBuyCardsOkMessage = MessageHandler<protocol::BuyCardsOkMessage>;
/// Somebody in the room has bought cards.
using HandleRequestPlayerBoughtCardsMessage = MessageHandler<protocol::PlayerBoughtCardsMessage>;
using HandleRequestRoundStartedMessage = MessageHandler<protocol::RoundStartedMessage>;
using HandleBallMessage = MessageHandler<protocol::BallMessage>;
/// The player's claim is right.
using HandleRequestBingoOkMessage = MessageHandler<protocol::BingoOkMessage>;
/// It is wrong.
using HandleRequestBadBingoMessage = MessageHandler<protocol::BadBingoMessage>;
/// Somebody has won, perhaps the player himself.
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
