// How one message after the other goes over a connection: each as its length and its bytes.
#pragma once
#include "protocol/wire.h"

namespace protocol {

/// More than any message has; a longer frame is a fault or an attack.
constexpr std::size_t longestFrame = 16 << 20;

/// The bytes with their length before them.
std::string frame(std::string_view bytes);

/// Cuts what arrives into frames, however the connection splits it.
class FrameReader {
public:
    void add(std::string_view arrived);

    /// The bytes of the next message, without their length; none until it has wholly arrived. Throws WireError when
    /// what arrived cannot be a frame: there is no finding back into step, and the connection has to be closed.
    std::optional<std::string> next();

    /// Bytes that wait for the rest of their frame.
    std::size_t waiting() const { return buffer_.size() - start_; }

private:
    std::string buffer_;
    std::size_t start_ = 0; // what stands before has been read
};

}
