// Access to the envelope (BaseMessage), which has one field per message type.
#pragma once

namespace protocol {

/// Adds a copy of the message. Returns false for types that only occur nested in other messages.
bool put(const google::protobuf::Message& message, BaseMessage& envelope);

/// Returns all messages in the envelope, in field order.
std::vector<const google::protobuf::Message*> contents(const BaseMessage& envelope);

}
