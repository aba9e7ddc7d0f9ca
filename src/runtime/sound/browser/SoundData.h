// The browser keeps the sound itself; this is its handle.
#pragma once
#include "runtime/sound/Sound.h"

struct SoundData {
    SoundData(std::string_view mp3);
    ~SoundData();
    SoundData(const SoundData&) = delete;
    SoundData& operator=(const SoundData&) = delete;

    int id;
    int channels;
    std::size_t frames = 0;
};
