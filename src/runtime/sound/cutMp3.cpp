#include "runtime/sound/cutMp3.h"

#include "runtime/sound/Sound.h"

namespace {

// A frame needs data of up to four frames before it. The resampler of a player needs some samples after it, too. Five
// frames, at any of MP3's rates, last a whole number of audio frames at SOUND_RATE.
constexpr std::size_t margin = 5;
// About a second. Browsers copy the decoded samples on the thread that also draws the game, which delays a frame if there
// are many.
constexpr std::size_t pieceFrames = 8 * margin;
constexpr std::size_t maxWhole = 20 * pieceFrames; // longer than any effect

struct Header {
    int version; // 3 is MPEG 1; 2 and 0 have lower rates
    int rate;
    bool mono;
    std::size_t samples; // per channel
    std::size_t size; // of the whole frame, in bytes
};

std::size_t number(std::string_view bytes, std::size_t begin, std::size_t size)
{
    std::size_t value = 0;
    for (const char byte : bytes.substr(std::min(begin, bytes.size()), size))
        value = value << 8 | std::uint8_t(byte);
    return value;
}

std::optional<Header> readHeader(std::string_view bytes)
{
    constexpr std::array rates{44'100, 48'000, 32'000};
    constexpr std::array kilobits{0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320};
    constexpr std::array lowKilobits{0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160};
    const std::size_t bits = number(bytes, 0, 4);
    const int version = bits >> 19 & 3;
    const std::size_t bitrate = bits >> 12 & 15, rate = bits >> 10 & 3;
    constexpr int layer3 = 1;
    if (bits >> 21 != 0x7ff || version == 1 || (bits >> 17 & 3) != layer3 || bitrate == 0 || bitrate == 15
        || rate == 3)
        return {};
    Header header{.version = version,
        .rate = rates[rate]
            / (version == 3        ? 1
                    : version == 2 ? 2
                                   : 4),
        .mono = (bits >> 6 & 3) == 3,
        .samples = version == 3 ? 1152U : 576U,
        .size = bits >> 9 & 1};
    header.size += header.samples / 8 * std::size_t(version == 3 ? kilobits[bitrate] : lowKilobits[bitrate])
        * 1000 / std::size_t(header.rate);
    return header;
}

/// What the encoder states about the sound, in a frame without sound at the beginning.
struct InfoTag {
    std::size_t frames = 0; // 0 if it is not stated
    std::size_t delay = 0, padding = 0; // audio frames before and after the sound
};

std::optional<InfoTag> readInfoTag(std::string_view frame, const Header& header)
{
    frame.remove_prefix(header.version == 3 ? (header.mono ? 21 : 36) : (header.mono ? 13 : 21));
    if (!frame.starts_with("Xing") && !frame.starts_with("Info"))
        return {};
    const std::size_t fields = number(frame, 4, 4);
    constexpr std::array sizes{4, 4, 100, 4}; // of the optional fields; the first is the number of frames
    std::size_t encoder = 8;
    for (std::size_t i = 0; i < sizes.size(); ++i)
        encoder += fields >> i & 1 ? std::size_t(sizes[i]) : 0;
    InfoTag tag{.frames = fields & 1 ? number(frame, 8, 4) : 0};
    if (number(frame, encoder, 4) != 0) {
        constexpr std::size_t decoderDelay = 529;
        const std::size_t both = number(frame, encoder + 21, 3);
        tag.delay = (both >> 12) + decoderDelay;
        tag.padding = std::max(both & 0xfff, decoderDelay) - decoderDelay;
    }
    return tag;
}

struct Frames {
    Header format; // of the first one
    std::vector<std::size_t> begins; // in the file, and where the last one ends
    InfoTag tag;

    std::size_t count() const { return begins.size() - 1; }
};

/// Skips whatever else the file has, such as titles and pictures.
Frames findFrames(std::string_view bytes)
{
    Frames found;
    std::size_t end = 0; // of the last frame
    for (std::size_t begin = 0; begin < bytes.size();) {
        const std::string_view rest = bytes.substr(begin);
        const std::optional<Header> header = readHeader(rest);
        const bool first = end == 0;
        const bool matches = header && header->size <= rest.size()
            && (first ? header->size == rest.size() || readHeader(rest.substr(header->size))
                      : header->rate == found.format.rate && header->mono == found.format.mono);
        if (!matches) {
            ++begin;
            continue;
        }
        end = begin + header->size;
        const std::optional<InfoTag> tag =
            first ? readInfoTag(rest.substr(0, header->size), *header) : std::nullopt;
        if (first)
            found.format = *header;
        if (tag)
            found.tag = *tag;
        else
            found.begins.push_back(begin);
        begin = end;
    }
    if (found.begins.empty())
        throw std::runtime_error("Not an MP3 file");
    found.begins.push_back(end);
    return found;
}

}

CutMp3 cutMp3(std::string_view bytes)
{
    const Frames frames = findFrames(bytes);
    const std::size_t rate = std::size_t(frames.format.rate), samples = frames.format.samples;
    if (frames.count() * samples > std::size_t(MAX_SOUND_SECONDS) * rate)
        throw std::runtime_error("The sound is too long");
    if (double(frames.count()) < MIN_LENGTH_SHARE * double(frames.tag.frames))
        throw std::runtime_error("The MP3 file is cut short");

    const auto resampled = [rate](std::size_t count) {
        return std::uint32_t(std::uint64_t(count) * SOUND_RATE / rate);
    };
    const std::size_t soundEnd = frames.count() * samples - frames.tag.padding;
    CutMp3 cut{.channels = frames.format.mono ? 1 : 2, .pieces = {}};
    const std::size_t step = frames.count() > maxWhole ? pieceFrames : frames.count();
    for (std::size_t first = 0; first < frames.count(); first += step) {
        const std::size_t last = std::min(first + step, frames.count());
        const std::size_t begin = std::max(first * samples, frames.tag.delay),
                          end = std::min(last * samples, soundEnd);
        if (begin >= end)
            continue;
        const std::size_t decodedFirst = std::max(first, margin) - margin;
        const std::size_t decodedLast = std::min(last + margin, frames.count());
        cut.pieces.push_back({.begin = std::uint32_t(frames.begins[decodedFirst]),
            .end = std::uint32_t(frames.begins[decodedLast]),
            .skipped = resampled(begin - decodedFirst * samples),
            .length = resampled(end) - resampled(begin)});
    }
    return cut;
}
