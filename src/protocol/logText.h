// Messages as one line of text, for the log.
#pragma once
#include "protocol/wire.h"

namespace protocol {

/// Passwords, tokens, receipts and what a link said are masked. The text ends with "..." where it would grow longer than `longest`;
/// making it takes time, so ask for what will be read, and only when somebody reads it.
/// Throws WireError for a constant that has no name.
std::string logText(const google::protobuf::Message& message, std::size_t longest = std::string::npos);

}
