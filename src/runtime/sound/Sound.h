// Sounds, and reading them from MP3 files.
#pragma once

/// What the platform plays: samples, or in a browser the MP3 file. Plain data, so a worker thread may create it.
struct SoundData;

using Sound = std::shared_ptr<const SoundData>;

constexpr int SOUND_RATE = 44'100; // audio frames per second. A frame is one sample per channel.

double lengthInMilliseconds(const SoundData& sound);
std::size_t sampleCount(const SoundData& sound); // on all channels

constexpr int MAX_SOUND_SECONDS = 10 * 60;
/// A file with less than this share of the length it states has been cut off. The statement can be slightly wrong.
constexpr double MIN_LENGTH_SHARE = 0.95;

/// Reads gaplessly, without the padding that MP3 adds at both ends, so that music can loop. Throws std::runtime_error
/// if the data is not MP3 or is cut short, or if the sound is longer than MAX_SOUND_SECONDS.
Sound readMp3(std::string_view bytes);

struct NamedSound {
    std::string file;
    Sound sound;
};

/// Reads the sounds in a zip archive, skipping files that readMp3() rejects. Throws std::runtime_error if the archive
/// is damaged or too large.
std::vector<NamedSound> readSoundPack(std::string_view archive);
