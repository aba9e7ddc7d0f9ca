#include "runtime/sound/browser/SoundData.h"
#include "runtime/sound/cutMp3.h"

#include <emscripten/em_js.h>

EM_JS(void, addSound, (int id, const char* bytes, int size, const Mp3Piece* pieces, int count), {
    soundPlayer.add(
        id, HEAPU8.slice(bytes, bytes + size), HEAPU32.subarray(pieces >> 2, (pieces >> 2) + 4 * count));
});
EM_JS(void, removeSound, (int id), { soundPlayer.remove(id); });

double lengthInMilliseconds(const SoundData& sound)
{
    return double(sound.frames) * 1000 / SOUND_RATE;
}

std::size_t sampleCount(const SoundData& sound)
{
    return sound.frames * std::size_t(sound.channels);
}

SoundData::SoundData(std::string_view mp3)
{
    const CutMp3 cut = cutMp3(mp3);
    channels = cut.channels;
    for (const Mp3Piece& piece : cut.pieces)
        frames += piece.length;
    static int lastId = 0;
    id = ++lastId;
    addSound(id, mp3.data(), int(mp3.size()), cut.pieces.data(), int(cut.pieces.size()));
}

SoundData::~SoundData()
{
    removeSound(id);
}

Sound readMp3(std::string_view bytes)
{
    return std::make_shared<SoundData>(bytes);
}
