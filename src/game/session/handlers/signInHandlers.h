// The sign-in handshake: the server sends hello, the game sends its credentials, and the server returns the player's
// data. "Request" in a handler's name has no meaning.
#pragma once
#include "game/session/handlers/MessageHandler.h"

using HandleRequestHelloMessage = MessageHandler<protocol::HelloMessage>;
using HandleSignInOkMessage = MessageHandler<protocol::SignInOkMessage>;

template <>
void HandleRequestHelloMessage::handle();
template <>
void HandleSignInOkMessage::handle();

/// Builds the sign-in request from the guest credentials, the social network login, or both. With neither, generates a
/// password for a new guest.
protocol::SignInMessage createSignInMessage();
