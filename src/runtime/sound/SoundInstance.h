// A playback handle for one sound: volume, fades and completion.
#pragma once
#include "runtime/core/Tween.h"
#include "runtime/sound/Sound.h"
#include "runtime/sound/VoiceCommand.h"

class SoundLibrary;

/// Created by SoundLibrary::add() and copy(). It keeps itself alive while playing.
class SoundInstance : public Object {
public:
    static constexpr int WITHOUT_END = VoiceCommand::WITHOUT_END;

    SoundInstance(SoundLibrary* library, Sound sound);

    const Sound& sound() const { return sound_; }

    /// Skips the first `startMilliseconds` of the sound. `loops` is the number of full repeats after the first pass, or
    /// WITHOUT_END. An earlier playback of this instance is stopped first, unless `allowOverlap` is set.
    void play(double volume = 1, double startMilliseconds = 0, int loops = 0, bool allowOverlap = false);
    void stop();
    /// Also true while SoundLibrary::pauseAll() has paused the sound.
    bool isPlaying() const { return !plays_.empty(); }

    /// The volume of the latest playback. Setting it cancels a fade.
    double volume() const { return volume_; }
    void setVolume(double volume);
    /// Fades the latest playback from one volume to another. The sound plays on even if it ends up at 0.
    void fade(double from, double to, double milliseconds);
    /// Fades the latest playback from its current volume. Stops the sound on reaching 0, unless `playOn` is set.
    void fadeTo(double volume, double milliseconds, bool playOn = false);

    /// Sets a one-time callback for when the latest playback reaches its end. It is not called when stop() or a fade
    /// stops the sound early.
    void setCompleteCallback(Callback<> callback) { complete_ = std::move(callback); }

    /// Returns an independent instance of the same sound.
    Ref<SoundInstance> copy() const;

private:
    friend class SoundLibrary;

    // Times are uptime() milliseconds.
    struct Fade {
        double from, to;
        double begun, length;
        bool playOn;
    };

    /// One playback. There are several only with `allowOverlap`.
    struct Play {
        std::uint32_t voice; // its id for the SoundDevice
        double begun; // when the first sample was due
        double length;
        double volume;
        std::optional<Fade> fade = {};
        std::optional<double> pausedAt = {};
        bool ended = false; // faded out
    };

    void advance();
    void moveFade(Play& play);
    void pause();
    void resume();
    void stopLoops(); // stops playbacks that repeat WITHOUT_END
    void applyVolume(Play& play, double volume);
    void sendCommand(const Play& play, bool stopped = false);

    Weak<SoundLibrary> library_;
    Sound sound_;
    std::vector<Play> plays_; // oldest first
    double volume_ = 1;
    Callback<> complete_;
};

/// Lets tweens animate the volume.
inline constexpr auto VOLUME = property<&SoundInstance::volume, &SoundInstance::setVolume>;
