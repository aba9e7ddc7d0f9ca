/*
 * Converts between messages and bytes with the help of descriptors and reflection. decode() first
 * has a Validator walk the bytes along the message's descriptor, and hands them to libprotobuf's
 * parser only if they pass. encode() passes the fields one by one to writeField(), which calls
 * encode() again for nested messages. Failures are thrown as WireError.
 */
#include "protocol/wire.h"

#include <bitset>
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/wire_format.h>

using namespace protocol;
using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::internal::WireFormat;
using google::protobuf::internal::WireFormatLite;
using google::protobuf::io::CodedInputStream;
using google::protobuf::io::CodedOutputStream;

namespace {

// Limits the memory that a small input can allocate: an empty message takes two encoded bytes, but hundreds in memory.
constexpr int maxMessages = 250'000;

/// Validates encoded messages more strictly than libprotobuf does.
class Validator {
public:
    // The size must fit into an int, which decode() checks beforehand. The bytes are not copied,
    // so they must outlive the Validator.
    explicit Validator(std::string_view bytes)
        : size_(int(bytes.size())), in_(reinterpret_cast<const std::uint8_t*>(bytes.data()), size_)
    {
    }

    /// Checks a message that extends to the position `end`.
    void checkMessage(const Descriptor& type, int end)
    {
        // Nested messages are checked by the same Validator, so the count covers all levels
        // together.
        if (++messageCount_ > maxMessages)
            throw WireError("Too many messages");
        // Indexed by the field's position in the declaration, not by its number. A non-repeated
        // field must be among the first 128 of its type, because test() throws std::out_of_range
        // beyond that.
        std::bitset<128> seen;
        while (in_.CurrentPosition() < end) {
            const auto tag = std::uint32_t(readVarint()); // libprotobuf truncates the tag too
            // The upper bits of a tag are the field number, the lowest three the wire type: 0x18
            // is field 3 with type 0. The tag 98 80 80 80 10 is 2^32 + 24 and is truncated to the
            // same 0x18, so it counts as the same field.
            const FieldDescriptor* field = type.FindFieldByNumber(int(tag >> 3));
            if (field && !field->is_repeated()) {
                const auto index = std::size_t(field->index());
                if (seen.test(index))
                    throw WireError("Bad data format: " + type.name() + "." + accessorName(*field)
                        + " cannot be set twice.");
                seen.set(index);
            }
            checkValue(field, int(tag & 7));
        }
        // Values are checked against the end of the whole input, not of this message, so the last
        // one may have run past `end`.
        if (in_.CurrentPosition() != end)
            throw WireError("Invalid nested message");
    }

private:
    /// `field` is null for an unknown field.
    void checkValue(const FieldDescriptor* field, int wireType)
    {
        // Such a field may arrive packed or as single values, and both forms may be mixed.
        const bool packed =
            field && field->is_packable() && wireType == WireFormatLite::WIRETYPE_LENGTH_DELIMITED;
        if (field && !packed && wireType != WireFormat::WireTypeForFieldType(field->type()))
            throw WireError("Invalid wire type: " + std::to_string(wireType));
        switch (wireType) {
        case WireFormatLite::WIRETYPE_VARINT:
            readVarint();
            return;
        case WireFormatLite::WIRETYPE_FIXED64:
            return skip(8);
        case WireFormatLite::WIRETYPE_FIXED32:
            return skip(4);
        case WireFormatLite::WIRETYPE_LENGTH_DELIMITED:
            break;
        // Groups and the undefined types 6 and 7 end up here.
        default:
            throw WireError("Invalid wire type: " + std::to_string(wireType));
        }

        const std::uint64_t length = readVarint();
        // Compared as a 64-bit number before it is narrowed to int, so a huge length cannot wrap
        // around to a small one.
        if (length > std::uint64_t(size_ - in_.CurrentPosition()))
            throw WireError("Invalid message length: " + std::to_string(length));
        const int end = in_.CurrentPosition() + int(length);
        if (packed)
            checkPackedNumbers(end);
        else if (field && field->message_type())
            checkMessage(*field->message_type(), end);
        else
            skip(int(length));
    }

    void checkPackedNumbers(int end)
    {
        while (in_.CurrentPosition() < end)
            readVarint();
        if (in_.CurrentPosition() != end)
            throw WireError("Invalid packed repeated data");
    }

    std::uint64_t readVarint()
    {
        std::uint64_t number = 0;
        // Fails at the end of the data and also for a number of more than ten bytes.
        if (!in_.ReadVarint64(&number))
            throw WireError("Incomplete number");
        return number;
    }

    void skip(int count)
    {
        if (!in_.Skip(count))
            throw WireError("End of data");
    }

    // Must stay before in_, whose initializer uses it.
    int size_;
    CodedInputStream in_;
    int messageCount_ = 0;
};

/// Writes the default value for an unset required field.
void writeUnset(const FieldDescriptor& field, CodedOutputStream& out)
{
    switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
    case FieldDescriptor::CPPTYPE_UINT32:
    case FieldDescriptor::CPPTYPE_BOOL:
        // One call serves all three types, since zero is the same single byte as a varint.
        return WireFormatLite::WriteUInt32(field.number(), 0, &out);
    case FieldDescriptor::CPPTYPE_FLOAT:
        return WireFormatLite::WriteFloat(field.number(), field.default_value_float(), &out);
    case FieldDescriptor::CPPTYPE_DOUBLE:
        return WireFormatLite::WriteDouble(field.number(), field.default_value_double(), &out);
    // This includes 64-bit integers, enums, strings and nested messages.
    default:
        throw WireError(field.containing_type()->name() + "." + accessorName(field) + " is not set");
    }
}

void writeField(const Message& message, const FieldDescriptor& field, CodedOutputStream& out)
{
    const auto& values = *message.GetReflection();
    // Must come first, because libprotobuf's serializer writes nothing for a field that is not
    // set.
    if (field.is_required() && !values.HasField(message, &field))
        return writeUnset(field, out);
    if (!field.message_type())
        return WireFormat::SerializeFieldWithCachedSizes(&field, message, &out);
    // Nested messages also go through encode(). libprotobuf would sort their fields by number and
    // leave out unset required numbers.
    if (field.is_repeated())
        for (int i = 0; i < values.FieldSize(message, &field); ++i)
            WireFormatLite::WriteBytes(
                field.number(), encode(values.GetRepeatedMessage(message, &field, i)), &out);
    else if (values.HasField(message, &field))
        WireFormatLite::WriteBytes(field.number(), encode(values.GetMessage(message, &field)), &out);
}

}

std::string protocol::accessorName(const FieldDescriptor& field)
{
    const std::string& name = field.name();
    if (name == "to")
        return "__to";
    std::string accessor;
    // Drops an underscore only before a lower-case letter, which it capitalizes; "a_1" stays as it
    // is.
    for (std::size_t i = 0; i < name.size(); ++i)
        if (name[i] == '_' && i + 1 < name.size() && std::islower(name[i + 1]))
            accessor += char(std::toupper(name[++i]));
        else
            accessor += name[i];
    return accessor;
}

// Writes fields in declaration order. libprotobuf would sort them by number.
std::string protocol::encode(const Message& message)
{
    std::string bytes;
    {
        // The stream enlarges the string ahead of the data, and the destructor of `out` gives back
        // the unused part. The inner block makes that happen before `bytes` is returned.
        google::protobuf::io::StringOutputStream stream(&bytes);
        CodedOutputStream out(&stream);
        const Descriptor& type = *message.GetDescriptor();
        for (int i = 0; i < type.field_count(); ++i)
            writeField(message, *type.field(i), out);
        // Unknown fields always follow the known ones, wherever they stood in the input.
        WireFormat::SerializeUnknownFields(message.GetReflection()->GetUnknownFields(message), &out);
    }
    return bytes;
}

void protocol::decode(std::string_view bytes, Message& message)
{
    if (bytes.size() > std::size_t(std::numeric_limits<int>::max()))
        throw WireError("Invalid message length: " + std::to_string(bytes.size()));
    // Runs before the parser, so `message` is unchanged if the validation fails.
    Validator(bytes).checkMessage(*message.GetDescriptor(), int(bytes.size()));
    // The partial variant accepts input in which required fields are missing.
    if (!message.ParsePartialFromArray(bytes.data(), int(bytes.size())))
        throw WireError("Malformed message");
}
