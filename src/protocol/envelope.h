// The envelope in which every message travels. It has one field for each kind of message.
#pragma once

namespace protocol {

/// Adds a copy of the message. False for the kinds that only travel inside others.
bool put(const google::protobuf::Message& message, BaseMessage& envelope);

/// All messages in the envelope, in the order of their fields.
std::vector<const google::protobuf::Message*> contents(const BaseMessage& envelope);

}
