#include "runtime/sound/SoundDevice.h"

#include <SDL.h>
#include <thread>

namespace {

constexpr Uint16 bufferFrames = 512; // 12 ms

void fillBuffer(void* mixer, Uint8* bytes, int size)
{
    static_cast<Mixer*>(mixer)->mix({reinterpret_cast<float*>(bytes), std::size_t(size) / sizeof(float)});
}

/// Returns 0 if there is no device.
SDL_AudioDeviceID open(Mixer* mixer)
{
    SDL_AudioSpec spec{};
    spec.freq = SoundData::rate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = bufferFrames;
    spec.callback = fillBuffer;
    spec.userdata = mixer;
    return SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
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
    device_ = open(&mixer);
    if (!device_) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        throw std::runtime_error(SDL_GetError());
    }
    SDL_PauseAudioDevice(device_, 0);
}

// Until there is a new device, SDL lets the lost one consume the samples, so the music goes on in time.
void SoundDevice::replaceIfLost()
{
    if (!replacement_.valid()) {
        if (SDL_GetAudioDeviceStatus(device_) != SDL_AUDIO_STOPPED)
            return;
        // A sound server that is starting can keep its clients waiting, even for good.
        std::packaged_task opening(open);
        replacement_ = opening.get_future();
        std::thread(std::move(opening), &mixer).detach();
    } else if (replacement_.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
        if (const SDL_AudioDeviceID opened = replacement_.get()) {
            SDL_CloseAudioDevice(std::exchange(device_, opened));
            SDL_PauseAudioDevice(device_, 0);
        }
    }
}

SoundDevice::~SoundDevice()
{
    SDL_CloseAudioDevice(device_);
    const bool isOpening =
        replacement_.valid() && replacement_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    if (!isOpening) // otherwise, the other thread still needs it
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
