// Message framing: each message is sent as a frame, which is a varint length followed by the message's bytes (the
// payload).
#pragma once
#include "protocol/wire.h"

namespace protocol {

/// The size limit of a frame's payload in bytes. No valid message comes close to it.
constexpr std::size_t maxFrameSize = 16 << 20;

/// Returns the payload with its length prefix. Throws WireError if it is too long.
std::string frame(std::string_view payload);

/// Reassembles frames from a byte stream.
class FrameReader {
public:
    void add(std::string_view received);

    /// Returns the next payload, or nullopt until it is complete. Throws WireError for an invalid prefix; the stream
    /// cannot be resynchronized, so close the connection.
    std::optional<std::string> next();

    std::size_t bufferedBytes() const { return buffer_.size() - start_; }

private:
    std::string buffer_;
    std::size_t start_ = 0; // the bytes before this offset have been consumed
};

}
