/*
 * Adds and strips the length prefixes that separate payloads in a byte stream. FrameReader::next()
 * parses the prefix at start_ and moves start_ only once the whole payload is there, so a call
 * that returned nullopt can simply be repeated after the next add().
 */
#include "protocol/frames.h"

#include <google/protobuf/io/coded_stream.h>

using namespace protocol;
namespace {

constexpr std::size_t maxPrefixSize = 5;

struct Prefix {
    std::size_t size;
    std::uint64_t payloadSize;
};

/// Returns nullopt if the varint is not complete yet.
std::optional<Prefix> readPrefix(std::string_view bytes)
{
    std::uint64_t payloadSize = 0;
    // At most five bytes are read, so the largest shift is 28 and the 64-bit result cannot
    // overflow.
    for (std::size_t i = 0; i < std::min(bytes.size(), maxPrefixSize); ++i) {
        const auto byte = std::uint8_t(bytes[i]);
        payloadSize |= std::uint64_t(byte & 127) << (7 * i);
        if (byte < 128)
            return Prefix{i + 1, payloadSize};
    }
    if (bytes.size() >= maxPrefixSize)
        throw WireError("Invalid frame length");
    return {};
}

}

std::string protocol::frame(std::string_view payload)
{
    if (payload.size() > maxFrameSize)
        throw WireError("Frame too long: " + std::to_string(payload.size()));
    std::array<std::uint8_t, maxPrefixSize> prefix;
    const auto end = google::protobuf::io::CodedOutputStream::WriteVarint32ToArray(
        std::uint32_t(payload.size()), prefix.data());
    std::string frame(prefix.data(), end);
    return frame.append(payload);
}

void protocol::FrameReader::add(std::string_view received)
{
    // Consumed bytes are dropped here and not in next(), so the rest moves once per chunk instead
    // of once per frame.
    buffer_.erase(0, start_);
    start_ = 0;
    buffer_ += received;
}

std::optional<std::string> protocol::FrameReader::next()
{
    const std::string_view rest = std::string_view(buffer_).substr(start_);
    const auto prefix = readPrefix(rest);
    if (!prefix)
        return {};
    // Checked before waiting for the payload, so an excessive length fails at once instead of
    // filling the buffer.
    if (prefix->payloadSize > maxFrameSize)
        throw WireError("Frame too long: " + std::to_string(prefix->payloadSize));
    if (rest.size() - prefix->size < prefix->payloadSize)
        return {};
    start_ += prefix->size + prefix->payloadSize;
    return std::string(rest.substr(prefix->size, prefix->payloadSize));
}
