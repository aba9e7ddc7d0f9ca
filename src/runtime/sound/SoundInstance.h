// Plays one sound, and is the handle on what sounds of it: its volume, its fades and its end.
#pragma once
#include "runtime/core/Tween.h"
#include "runtime/sound/Mixer.h"

class SoundLibrary;

/// Made by SoundLibrary::add and copy(). While it sounds, it lives without being held.
class SoundInstance : public Object {
public:
    static constexpr int WITHOUT_END = Mixer::WITHOUT_END;

    SoundInstance(SoundLibrary* library, Sound sound);

    const Sound& sound() const { return sound_; }

    /// `loops` is how often it is repeated. What still sounds of this instance is stopped first, or with
    /// `allowOverlap` goes on to its own end.
    void play(double volume = 1, double startMilliseconds = 0, int loops = 0, bool allowOverlap = false);
    void stop();
    /// Also while it is paused.
    bool isPlaying() const { return !plays_.empty(); }

    /// Of the latest play. Setting it ends a fade.
    double volume() const { return volume_; }
    void setVolume(double volume);
    void fade(double from, double to, double milliseconds);
    /// At 0 it stops, or with `playOn` goes on silently.
    void fadeTo(double volume, double milliseconds, bool playOn = false);

    /// Called once, when the latest play has ended by itself; not after stop(). The next one replaces it.
    void setCompleteCallback(Callback<> callback) { complete_ = std::move(callback); }

    /// Plays the same sound, and shares nothing else.
    Ref<SoundInstance> copy() const;

private:
    friend class SoundLibrary;

    // Times are those of uptime().
    struct Fade {
        double from, to;
        double begun, length;
        bool playOn;
    };

    struct Play {
        std::uint32_t voice;
        double begun; // when its first sample was due
        double length;
        double volume;
        std::optional<Fade> fade = {};
        std::optional<double> pausedAt = {};
        bool ended = false; // by a fade
    };

    void advance();
    void moveFade(Play& play);
    void pause();
    void resume();
    void endLoops();
    void apply(Play& play, double volume);
    void order(const Play& play, bool stopped = false);

    Weak<SoundLibrary> library_;
    Sound sound_;
    std::vector<Play> plays_; // the latest is the last
    double volume_ = 1;
    Callback<> complete_;
};

/// For tweens of an instance.
inline constexpr auto VOLUME = property<&SoundInstance::volume, &SoundInstance::setVolume>;
