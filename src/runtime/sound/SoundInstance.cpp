#include "runtime/sound/SoundInstance.h"

#include "runtime/core/guarded.h"
#include "runtime/core/time.h"
#include "runtime/sound/SoundLibrary.h"

#include <limits>

SoundInstance::SoundInstance(SoundLibrary* library, Sound sound) : library_(library), sound_(std::move(sound))
{
}

void SoundInstance::play(double volume, double startMilliseconds, int loops, bool allowOverlap)
{
    if (!allowOverlap)
        stop();
    if (!library_)
        return;
    static std::uint32_t lastVoice = 0;
    const double length = lengthInMilliseconds(*sound_);
    const double start = std::clamp(startMilliseconds, 0.0, length);
    plays_.push_back({.voice = ++lastVoice,
        .begun = double(uptime()) - start,
        .length = loops == WITHOUT_END ? std::numeric_limits<double>::infinity() : length * (loops + 1),
        .volume = volume_ = volume});
    library_->addPlaying(this);
    library_->commands_.push_back({.voice = lastVoice,
        .volume = volume,
        .sound = sound_,
        .firstFrame = std::size_t(start * SOUND_RATE / 1000),
        .repeats = loops});
}

void SoundInstance::stop()
{
    for (const Play& play : plays_)
        sendCommand(play, true);
    plays_.clear();
}

void SoundInstance::stopLoops()
{
    std::erase_if(plays_, [this](const Play& play) {
        const bool endless = std::isinf(play.length);
        if (endless)
            sendCommand(play, true);
        return endless;
    });
}

void SoundInstance::sendCommand(const Play& play, bool stopped)
{
    if (library_)
        library_->commands_.push_back({.voice = play.voice,
            .volume = play.volume,
            .paused = play.pausedAt.has_value(),
            .stopped = stopped});
}

void SoundInstance::setVolume(double volume)
{
    volume_ = volume;
    if (!isPlaying())
        return;
    plays_.back().fade.reset();
    applyVolume(plays_.back(), volume);
}

void SoundInstance::applyVolume(Play& play, double volume)
{
    play.volume = volume;
    if (&play == &plays_.back())
        volume_ = volume;
    sendCommand(play);
}

void SoundInstance::fade(double from, double to, double milliseconds)
{
    setVolume(from);
    fadeTo(to, milliseconds, true);
}

void SoundInstance::fadeTo(double volume, double milliseconds, bool playOn)
{
    if (!isPlaying())
        return;
    Play& play = plays_.back();
    const bool stops = volume <= 0 && !playOn;
    if (stops && (milliseconds <= 0 || play.pausedAt))
        return stop(); // the fade would be inaudible
    play.fade = Fade{play.volume, volume, play.pausedAt.value_or(double(uptime())), milliseconds, playOn};
    if (milliseconds <= 0)
        moveFade(play);
}

void SoundInstance::moveFade(Play& play)
{
    const Fade fade = *play.fade;
    const double passed = double(uptime()) - fade.begun;
    const bool over = passed >= fade.length;
    if (over)
        play.fade.reset();
    play.ended = over && fade.to <= 0 && !fade.playOn;
    applyVolume(play, over ? fade.to : std::lerp(fade.from, fade.to, passed / fade.length));
}

void SoundInstance::advance()
{
    for (Play& play : plays_) {
        if (play.pausedAt)
            continue;
        if (play.fade)
            moveFade(play);
        if (play.ended)
            sendCommand(play, true);
    }
    const auto complete = [now = double(uptime())](const Play& play) {
        return !play.pausedAt && !play.ended && now - play.begun >= play.length;
    };
    const bool latestComplete = isPlaying() && complete(plays_.back());
    std::erase_if(plays_, [&](const Play& play) { return play.ended || complete(play); });
    if (latestComplete)
        guarded(std::exchange(complete_, {}));
}

void SoundInstance::pause()
{
    for (Play& play : plays_) {
        if (play.pausedAt)
            continue;
        play.pausedAt = double(uptime());
        sendCommand(play);
    }
}

void SoundInstance::resume()
{
    for (Play& play : plays_) {
        if (!play.pausedAt)
            continue;
        const double missed = double(uptime()) - *std::exchange(play.pausedAt, {});
        play.begun += missed;
        if (play.fade)
            play.fade->begun += missed;
        sendCommand(play);
    }
}

Ref<SoundInstance> SoundInstance::copy() const
{
    return make<SoundInstance>(library_.get(), sound_);
}
