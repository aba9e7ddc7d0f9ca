#include "runtime/sound/desktop/SoundData.h"

#include <SDL_audio.h>
#include <mpg123.h>

namespace {

struct Delete {
    void operator()(mpg123_handle* decoder) const { mpg123_delete(decoder); }
};

using Decoder = std::unique_ptr<mpg123_handle, Delete>;

Decoder openDecoder(std::string_view bytes)
{
    Decoder decoder(mpg123_new(nullptr, nullptr));
    if (!decoder)
        throw std::bad_alloc();
    mpg123_param(decoder.get(), MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_GAPLESS, 0);
    mpg123_format_none(decoder.get());
    const long* rates = nullptr;
    std::size_t count = 0;
    mpg123_rates(&rates, &count);
    for (const long rate : std::span(rates, count))
        mpg123_format(decoder.get(), rate, MPG123_MONO | MPG123_STEREO, MPG123_ENC_SIGNED_16);
    mpg123_open_feed(decoder.get());
    mpg123_feed(decoder.get(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    return decoder;
}

/// Reserves memory for the length that the file states, because growing step by step takes longer than decoding.
void reserveSamples(SoundData& sound, std::size_t statedFrames, std::size_t fileSize)
{
    // An MP3 frame has at least 24 bytes and holds at most 1152 audio frames.
    constexpr std::size_t maxFramesPerByte = 1152 / 24;
    sound.samples.reserve(std::min(statedFrames, fileSize * maxFramesPerByte) * std::size_t(sound.channels));
}

void resample(SoundData& sound, int rate)
{
    SDL_AudioCVT conversion;
    const auto channels = Uint8(sound.channels);
    if (SDL_BuildAudioCVT(&conversion, AUDIO_S16SYS, channels, rate, AUDIO_S16SYS, channels, SOUND_RATE) < 0)
        throw std::runtime_error("The sample rate is not supported");
    const std::size_t size = sound.samples.size() * sizeof(std::int16_t);
    std::vector<Uint8> buffer(size * std::size_t(conversion.len_mult));
    std::memcpy(buffer.data(), sound.samples.data(), size);
    conversion.buf = buffer.data();
    conversion.len = int(size);
    SDL_ConvertAudio(&conversion);
    sound.samples.resize(std::size_t(conversion.len_cvt) / sizeof(std::int16_t));
    std::memcpy(sound.samples.data(), buffer.data(), sound.samples.size() * sizeof(std::int16_t));
}

}

double lengthInMilliseconds(const SoundData& sound)
{
    return double(sound.frames()) * 1000 / SOUND_RATE;
}

std::size_t sampleCount(const SoundData& sound)
{
    return sound.samples.size();
}

Sound readMp3(std::string_view bytes)
{
    const Decoder decoder = openDecoder(bytes);
    auto sound = std::make_shared<SoundData>();
    long rate = 0;
    std::size_t statedFrames = 0; // 0 if the file does not state its length
    std::array<std::int16_t, 1 << 14> buffer;
    for (int result = MPG123_OK; result == MPG123_OK || result == MPG123_NEW_FORMAT;) {
        std::size_t size = 0;
        result = mpg123_read(decoder.get(), buffer.data(), sizeof buffer, &size);
        if (result == MPG123_NEW_FORMAT && rate)
            break; // the format changes, so a different sound follows
        if (result == MPG123_NEW_FORMAT) {
            mpg123_getformat(decoder.get(), &rate, &sound->channels, nullptr);
            statedFrames = std::size_t(std::max<off_t>(0, mpg123_length(decoder.get())));
            reserveSamples(*sound, statedFrames, bytes.size());
        }
        sound->samples.insert(
            sound->samples.end(), buffer.begin(), buffer.begin() + std::ptrdiff_t(size / 2));
        // Check before resampling, which makes a low-rate sound larger.
        if (sound->samples.size()
            > std::size_t(MAX_SOUND_SECONDS) * std::size_t(rate) * std::size_t(sound->channels))
            throw std::runtime_error("The sound is too long");
    }
    if (sound->samples.empty())
        throw std::runtime_error("Not an MP3 file");
    if (double(sound->frames()) < MIN_LENGTH_SHARE * double(statedFrames))
        throw std::runtime_error("The MP3 file is cut short");
    if (rate != SOUND_RATE)
        resample(*sound, int(rate));
    return sound;
}
