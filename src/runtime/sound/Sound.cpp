#include "runtime/sound/Sound.h"

#include "runtime/storage/zip.h"

std::vector<NamedSound> readSoundPack(std::string_view archive)
{
    constexpr std::size_t maxSamples =
        2 * std::size_t(MAX_SOUND_SECONDS) * 2 * SOUND_RATE; // two long stereo sounds
    std::vector<NamedSound> sounds;
    std::size_t samples = 0;
    for (const ZipEntry& entry : readZip(archive)) {
        try {
            sounds.push_back({entry.name, readMp3(entry.bytes)});
        } catch (const std::runtime_error&) {
            continue;
        }
        samples += sampleCount(*sounds.back().sound);
        if (samples > maxSamples)
            throw std::runtime_error("The sound pack is too large");
    }
    return sounds;
}
