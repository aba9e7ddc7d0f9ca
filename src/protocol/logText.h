// Formats messages as single lines for the log.
#pragma once
#include "protocol/wire.h"

namespace protocol {

/// Masks passwords, tokens, receipts and link parameters, and truncates the text with "..." at `maxLength`. Formatting
/// is slow, so pass a limit and call it only when the text is needed. Throws WireError for an enum value without a
/// name.
std::string logText(const google::protobuf::Message& message, std::size_t maxLength = std::string::npos);

}
