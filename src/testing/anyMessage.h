// Generates random protocol messages for tests and benchmarks.
#pragma once
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/wire_format.h>
#include <random>

/// Returns an encoded message with all required fields, random optional ones, and repeated fields of the given length.
inline std::string anyMessage(
    const google::protobuf::Descriptor& type, std::mt19937_64& random, int listLength)
{
    using google::protobuf::internal::WireFormat;
    using google::protobuf::internal::WireFormatLite;
    std::string bytes;
    google::protobuf::io::StringOutputStream stream(&bytes);
    google::protobuf::io::CodedOutputStream out(&stream);
    for (int i = 0; i < type.field_count(); ++i) {
        const auto& field = *type.field(i);
        const int count = field.is_repeated() ? listLength : field.is_required() ? 1 : int(random() % 2);
        for (int element = 0; element < count; ++element) {
            out.WriteTag(WireFormat::MakeTag(&field));
            switch (WireFormat::WireTypeForField(&field)) {
            case WireFormatLite::WIRETYPE_VARINT:
                // Fields with the option `names` hold enum values, and 1 is valid in every enum. Other numbers get a
                // random magnitude.
                out.WriteVarint64(
                    field.options().HasExtension(protocol::names) ? 1 : random() >> random() % 64);
                break;
            case WireFormatLite::WIRETYPE_FIXED32:
                out.WriteLittleEndian32(std::bit_cast<std::uint32_t>(float(random() % 1000) / 8));
                break;
            case WireFormatLite::WIRETYPE_FIXED64:
                out.WriteLittleEndian64(std::bit_cast<std::uint64_t>(double(random() % 1000) / 8));
                break;
            default: {
                const std::string content = field.message_type()
                    ? anyMessage(*field.message_type(), random, listLength)
                    : std::string(random() % 20, 'a');
                out.WriteVarint32(std::uint32_t(content.size()));
                out.WriteString(content);
            }
            }
        }
    }
    out.Trim();
    return bytes;
}
