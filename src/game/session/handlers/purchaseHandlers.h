// What the server says to purchases that the player has paid for with real money.
#pragma once
#include "game/session/handlers/MessageHandler.h"

using HandlePurchaseOkMessage = MessageHandler<protocol::PurchaseOkMessage>;
using HandleRequestPurchaseFailedMessage = MessageHandler<protocol::PurchaseFailedMessage>;

template <>
void HandlePurchaseOkMessage::handle();
template <>
void HandleRequestPurchaseFailedMessage::handle();
