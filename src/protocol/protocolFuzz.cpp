// Feeds a chunked byte stream through framing and decoding. Every envelope that can be encoded must round-trip.
#include "protocol/frames.h"
#include "protocol/logText.h"

using namespace protocol;

namespace {

void readEnvelope(const std::string& bytes)
{
    BaseMessage envelope;
    decode(bytes, envelope);
    try {
        logText(envelope, 500);
    } catch (const WireError&) {
        // an enum value without a name
    }
    std::string written;
    try {
        written = encode(envelope);
    } catch (const WireError&) {
        return; // a required message is missing
    }
    BaseMessage again;
    decode(written, again);
    if (encode(again) != written)
        std::abort();
}

}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    google::protobuf::SetLogHandler(nullptr);
    if (size == 0)
        return 0;
    const std::size_t chunkSize = 1 + data[0];
    const std::string_view stream(reinterpret_cast<const char*>(data) + 1, size - 1);
    FrameReader reader;
    try {
        for (std::size_t at = 0; at < stream.size(); at += chunkSize) {
            reader.add(stream.substr(at, chunkSize));
            while (const auto bytes = reader.next())
                readEnvelope(*bytes);
        }
    } catch (const WireError&) {
        // The client would close the connection here.
    }
    return 0;
}
