#include "runtime/sound/SoundDevice.h"

#include "runtime/core/log.h"
#include "runtime/core/time.h"
#include "runtime/sound/desktop/Mixer.h"

#include <SDL.h>
#include <future>
#include <thread>

namespace {

using namespace std::chrono_literals;

constexpr Uint16 bufferFrames = 512; // 12 ms
constexpr std::int64_t retryInterval = 2000; // milliseconds

void fillBuffer(void* mixer, Uint8* bytes, int size)
{
    static_cast<Mixer*>(mixer)->mix({reinterpret_cast<float*>(bytes), std::size_t(size) / sizeof(float)});
}

/// Opens a paused device. `driver` is only for the first one; null lets SDL choose. Throws std::runtime_error if there
/// is no device.
SDL_AudioDeviceID openDevice(Mixer* mixer, const char* driver)
{
    // SDL_InitSubSystem() isn't thread-safe, and would make SDL_Quit() wait for the sound server.
    const bool first = !SDL_GetCurrentAudioDriver();
    if (first && SDL_AudioInit(driver) != 0)
        throw std::runtime_error(SDL_GetError());
    SDL_AudioSpec spec{};
    spec.freq = SOUND_RATE;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = bufferFrames;
    spec.callback = fillBuffer;
    spec.userdata = mixer;
    const SDL_AudioDeviceID opened = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (opened)
        return opened;
    const std::runtime_error error(SDL_GetError());
    if (first)
        SDL_AudioQuit(); // next time, another driver may have a device
    throw error;
}

std::mutex audioMutex; // SDL crashes if audio is opened while an earlier SDL_AudioQuit() still runs

/// Runs the function on a thread that doesn't keep the program from ending.
template <class Function>
auto runDetached(Function function)
{
    std::packaged_task task([function] {
        const std::lock_guard lock(audioMutex);
        const struct Cleanup {
            ~Cleanup() { SDL_TLSCleanup(); } // frees this thread's error message
        } cleanup;
        return function();
    });
    auto result = task.get_future();
    std::thread(std::move(task)).detach();
    return result;
}

/// The device is opened on another thread, because a sound server that is starting or hangs keeps its clients waiting.
class MixedDevice : public SoundDevice {
public:
    MixedDevice();
    ~MixedDevice() override;

    void execute(const std::vector<VoiceCommand>& commands) override { mixer_.execute(commands); }
    void update() override;

private:
    void passUnheard();
    void useOpened();

    Mixer mixer_;
    SDL_AudioDeviceID device_ = 0; // 0 until there is one
    std::future<SDL_AudioDeviceID> opening_; // valid while a device is being opened
    std::int64_t mixedUntil_; // uptime() milliseconds, while there is no device
    std::int64_t nextTry_ = 0; // uptime() milliseconds; 0 until an attempt has failed
    int failures_ = 0; // attempts since there was a device
};

MixedDevice::MixedDevice() : mixedUntil_(uptime())
{
    opening_ = runDetached([mixer = &mixer_] { return openDevice(mixer, nullptr); });
}

// While a lost device is being replaced, SDL lets it consume the samples, so the music goes on in time.
void MixedDevice::update()
{
    if (!device_)
        passUnheard();
    if (opening_.valid()) {
        if (opening_.wait_for(0s) == std::future_status::ready)
            useOpened();
    } else if (SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_STOPPED && uptime() >= nextTry_) {
        // Only SDL's preferred driver, because the others print errors at each attempt.
        const char* driver = SDL_GetHint(SDL_HINT_AUDIODRIVER) ? nullptr : SDL_GetAudioDriver(0);
        opening_ = runDetached([mixer = &mixer_, driver] { return openDevice(mixer, driver); });
    }
}

/// Consumes the samples that are due. Otherwise, all effects since the start would burst out once there is a device.
void MixedDevice::passUnheard()
{
    constexpr std::int64_t maxGap = 1000; // milliseconds
    const std::int64_t now = uptime();
    const std::int64_t gap = std::min(now - std::exchange(mixedUntil_, now), maxGap);
    std::vector<float> samples(std::size_t(gap * SOUND_RATE / 1000) * 2);
    mixer_.mix(samples);
}

void MixedDevice::useOpened()
try {
    SDL_CloseAudioDevice(std::exchange(device_, opening_.get()));
    SDL_PauseAudioDevice(device_, 0);
    failures_ = 0;
} catch (const std::runtime_error& error) {
    if (!nextTry_)
        logLine(std::string("No sound : ") + error.what());
    // Slows down, because each attempt may start a sound server that fails again.
    nextTry_ = uptime() + retryInterval + 500 * failures_++;
}

MixedDevice::~MixedDevice()
{
    SDL_PauseAudioDevice(device_, 1); // from here on, nothing reads the mixer, as new devices are paused, too
    const bool isOpening = opening_.valid() && opening_.wait_for(0s) != std::future_status::ready;
    if (!isOpening) // otherwise, the other thread still needs SDL's audio
        runDetached(SDL_AudioQuit).wait_for(500ms); // it waits for the sound server, too
}

}

void SoundDevice::useAmbientPlayback()
{
    SDL_SetHint(SDL_HINT_AUDIO_CATEGORY, "ambient");
}

std::unique_ptr<SoundDevice> SoundDevice::open()
{
    return std::make_unique<MixedDevice>();
}
