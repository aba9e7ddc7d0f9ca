// How a session begins: the server greets, the game says who the player is, and the server brings all that he has.
#pragma once
#include "game/session/handlers/MessageHandler.h"

using HandleRequestHelloMessage = MessageHandler<protocol::HelloMessage>;
using HandleSignInOkMessage = MessageHandler<protocol::SignInOkMessage>;

template <>
void HandleRequestHelloMessage::handle();
template <>
void HandleSignInOkMessage::handle();

/// Who the player is: the guest of this device, a player of the social network, or both. Else a new guest, who gets
/// his password here.
protocol::SignInMessage createSignInMessage();
