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
    device_ = open();
    if (!device_) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        throw std::runtime_error(SDL_GetError());
    }
    SDL_PauseAudioDevice(device_, 0);
}

std::uint32_t SoundDevice::open()
{
    SDL_AudioSpec spec{};
    spec.freq = SoundData::rate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = bufferFrames;
    spec.callback = fillBuffer;
    spec.userdata = &mixer;
    return SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
}

// Until there is a new device, SDL lets the lost one consume the samples, so the music goes on in time.
void SoundDevice::replaceIfLost()
{
    if (SDL_GetAudioDeviceStatus(device_) != SDL_AUDIO_STOPPED)
        return;
    if (const std::uint32_t replacement = open()) {
        SDL_CloseAudioDevice(std::exchange(device_, replacement));
        SDL_PauseAudioDevice(device_, 0);
    }
}

SoundDevice::~SoundDevice()
{
    SDL_CloseAudioDevice(device_);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
