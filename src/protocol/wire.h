// Encodes and decodes messages. Always use these functions instead of libprotobuf's own: encode() also writes unset
// required numbers, which the server expects, and decode() validates its input more strictly.
#pragma once

namespace protocol {

struct WireError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Unset required numbers are written as 0. Throws if a required string, message or 64-bit number is missing.
std::string encode(const google::protobuf::Message& message);

/// Throws if the data is malformed or sets a non-repeated field twice. Missing fields are not an error; unknown fields
/// and enum values are preserved.
void decode(std::string_view bytes, google::protobuf::Message& message);

/// Returns the field's camel-case name, as used in error messages: "powerupType" for powerup_type.
std::string accessorName(const google::protobuf::FieldDescriptor& field);

}
