// The audio output device.
#pragma once
#include "runtime/sound/Mixer.h"

#include <future>

/// The device is opened on another thread, because a sound server that is starting or hangs keeps its clients waiting.
/// Until there is one, sounds pass unheard.
class SoundDevice {
public:
    SoundDevice();
    ~SoundDevice();
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

    /// On iOS, lets the audio of other apps play on and obeys the silent switch. Call it before creating the device.
    static void useAmbientPlayback();

    /// Goes on looking if there is no device, and replaces one that is gone, for example because the sound server has
    /// restarted. Call it regularly.
    void update();

    Mixer mixer;

private:
    void passUnheard();
    void useOpened();

    std::uint32_t device_ = 0; // 0 until there is one
    std::future<std::uint32_t> opening_; // valid while a device is being opened
    std::int64_t mixedUntil_; // uptime() milliseconds, while there is no device
    std::int64_t nextTry_ = 0; // uptime() milliseconds; 0 until an attempt has failed
    int failures_ = 0; // attempts since there was a device
};
