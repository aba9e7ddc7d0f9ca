#include "runtime/sound/SoundDevice.h"

#include <SDL.h>

namespace {

constexpr Uint16 bufferFrames = 512; // 12 ms

void fillBuffer(void* mixer, Uint8* bytes, int size)
{
    static_cast<Mixer*>(mixer)->mix({reinterpret_cast<float*>(bytes), std::size_t(size) / sizeof(float)});
}

}

void SoundDevice::useAmbientPlayback()
{
    SDL_SetHint(SDL_HINT_AUDIO_CATEGORY, "ambient");
}

SoundDevice::SoundDevice()
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        throw std::runtime_error(SDL_GetError());
    SDL_AudioSpec spec{};
    spec.freq = SoundData::rate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = bufferFrames;
    spec.callback = fillBuffer;
    spec.userdata = &mixer;
    device_ = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (!device_) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        throw std::runtime_error(SDL_GetError());
    }
    SDL_PauseAudioDevice(device_, 0);
}

SoundDevice::~SoundDevice()
{
    SDL_CloseAudioDevice(device_);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
