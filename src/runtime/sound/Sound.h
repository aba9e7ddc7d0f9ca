// A decoded sound, ready to be played.
#pragma once

/// Plain data: a worker thread may make it.
struct SoundData {
    static constexpr int rate = 44'100;

    int channels = 1; // or 2, left before right
    std::vector<std::int16_t> samples;

    std::size_t frames() const { return samples.size() / std::size_t(channels); }
    double milliseconds() const { return double(frames()) * 1000 / rate; }
};

using Sound = std::shared_ptr<const SoundData>;

/// Exactly the samples that went into the file, without the silence that MP3 adds at both ends, so that music can
/// go round. Throws std::runtime_error when the bytes are no MP3 or longer than any sound of ours.
Sound decodeMp3(std::string_view bytes);

struct NamedSound {
    std::string file;
    Sound sound;
};

/// The sounds of a zip archive. Files that are no MP3 are left out. Throws std::runtime_error when the archive is
/// damaged or holds more than any of ours.
std::vector<NamedSound> decodeSoundPack(std::string_view archive);
