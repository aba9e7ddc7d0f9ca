#include "protocol/envelope.h"

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

bool protocol::put(const Message& message, BaseMessage& envelope)
{
    const auto& type = *BaseMessage::descriptor();
    for (int i = 0; i < type.field_count(); ++i)
        if (type.field(i)->message_type() == message.GetDescriptor()) {
            envelope.GetReflection()->MutableMessage(&envelope, type.field(i))->CopyFrom(message);
            return true;
        }
    return false;
}

std::vector<const Message*> protocol::contents(const BaseMessage& envelope)
{
    const auto& fields = *envelope.GetReflection();
    std::vector<const FieldDescriptor*> present;
    fields.ListFields(envelope, &present);
    std::vector<const Message*> messages;
    for (const FieldDescriptor* field : present)
        if (field->message_type())
            messages.push_back(&fields.GetMessage(envelope, field));
    return messages;
}
