#include "protocol/frames.h"

#include <google/protobuf/io/coded_stream.h>

using namespace protocol;
namespace {

constexpr std::size_t longestPrefix = 5;

struct Prefix {
    std::size_t size;
    std::uint64_t length; // of the payload
};

/// Returns nullopt if the varint is not complete yet.
std::optional<Prefix> readPrefix(std::string_view bytes)
{
    std::uint64_t length = 0;
    for (std::size_t i = 0; i < std::min(bytes.size(), longestPrefix); ++i) {
        const auto byte = std::uint8_t(bytes[i]);
        length |= std::uint64_t(byte & 127) << (7 * i);
        if (byte < 128)
            return Prefix{i + 1, length};
    }
    if (bytes.size() >= longestPrefix)
        throw WireError("Invalid frame length");
    return {};
}

}

std::string protocol::frame(std::string_view bytes)
{
    if (bytes.size() > longestFrame)
        throw WireError("Frame too long: " + std::to_string(bytes.size()));
    std::array<std::uint8_t, longestPrefix> prefix;
    const auto end = google::protobuf::io::CodedOutputStream::WriteVarint32ToArray(
        std::uint32_t(bytes.size()), prefix.data());
    std::string frame(prefix.data(), end);
    return frame.append(bytes);
}

void protocol::FrameReader::add(std::string_view arrived)
{
    buffer_.erase(0, start_);
    start_ = 0;
    buffer_ += arrived;
}

std::optional<std::string> protocol::FrameReader::next()
{
    const std::string_view rest = std::string_view(buffer_).substr(start_);
    const auto prefix = readPrefix(rest);
    if (!prefix)
        return {};
    if (prefix->length > longestFrame)
        throw WireError("Frame too long: " + std::to_string(prefix->length));
    if (rest.size() - prefix->size < prefix->length)
        return {};
    start_ += prefix->size + prefix->length;
    return std::string(rest.substr(prefix->size, prefix->length));
}
