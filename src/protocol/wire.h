// Encodes and decodes messages. Always use these functions instead of libprotobuf's own: encode() also writes certain
// required numbers that are not set, which the server expects, and decode() validates its input more strictly.
#pragma once

namespace protocol {

struct WireError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// If a required field is not set, writes 0 for a 32-bit integer or a bool, and the schema's default value for a float
/// or double. Throws WireError if a required field of any other type is not set.
std::string encode(const google::protobuf::Message& message);

/// Throws WireError if the data is malformed or sets a non-repeated field twice. Missing fields are not an error;
/// unknown fields and enum values are preserved.
void decode(std::string_view bytes, google::protobuf::Message& message);

/// Returns the field's camel-case name, as used in error messages: "powerupType" for powerup_type.
std::string accessorName(const google::protobuf::FieldDescriptor& field);

}
