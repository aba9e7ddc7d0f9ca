// Handles the server's verdicts on real-money purchases.
#pragma once
#include "game/session/handlers/MessageHandler.h"

using HandlePurchaseOkMessage = MessageHandler<protocol::PurchaseOkMessage>;
using HandleRequestPurchaseFailedMessage = MessageHandler<protocol::PurchaseFailedMessage>;

/// Sends the payments that have no verdict yet and grants the confirmed ones that the player lacks. Runs at the
/// end of each sign-in, when all models are filled.
void resumePurchases();

template <>
void HandlePurchaseOkMessage::handle();
template <>
void HandleRequestPurchaseFailedMessage::handle();
