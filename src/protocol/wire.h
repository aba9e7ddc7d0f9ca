// Messages as bytes. They pass through here and nowhere else, because the server is told more than the library
// would write, and less is taken from it than the library would read.
#pragma once

namespace protocol {

struct WireError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Required numbers are written even when nobody set them. Throws when a required text, message or 64-bit
/// number is missing.
std::string encode(const google::protobuf::Message& message);

/// Throws when the bytes are damaged or set a field twice. What is missing is no error, and what is not known,
/// fields and constants alike, is kept and written back.
void decode(std::string_view bytes, google::protobuf::Message& message);

/// The name that a field has in error texts, and with which the game speaks of it: "powerupType" for
/// powerup_type.
std::string accessorName(const google::protobuf::FieldDescriptor& field);

}
