/*
 * Plays the soundtrack, sound effects and voice calls, each with its own setting that the
 * platform's interceptor stores. A soundtrack goes from playSoundtrack() to beginSoundtrack(),
 * which may have to wait for a delay, for loading or for resume(). Counters tell such late
 * callbacks whether they still apply. Effects must already be loaded when requested; repeating
 * ones are tracked by asset name in sfxLoops_. Ball calls and voiceovers come by name from the
 * shared SoundLibrary and need a current room.
 */
#include "game/audio/SoundManager.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/audio/SoundLoadAssetQueue.h"
#include "game/logging/sosTrace.h"
#include "game/models/CardGrid.h"
#include "game/models/room/Room.h"
#include "game/models/skinning/SkinningData.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "runtime/core/random.h"

namespace {

// Reports a missing sound but does not load it, so the caller has to skip it.
bool checkLoaded(const SoundAsset* asset)
{
    if (!asset->loaded())
        sosTrace("Sound asset not loaded : " + asset->name(), SOSLog::ERROR);
    return asset->loaded();
}

SoundLibrary* library()
{
    return shared<SoundLibrary>();
}

/// Returns a name such as "number07" or "phrase07".
std::string ballSound(const char* kind, int number)
{
    return std::string(kind) + (number < 10 ? "0" : "") + std::to_string(number);
}

VoiceoverData* voice()
{
    return gameManager()->skinningData()->voiceover();
}

}

void SoundManager::onMade()
{
    PlatformServices::interceptor()->setDefaultSoundType();
}

void SoundManager::playSoundtrack(SoundAsset* track, bool overwrite, int timeToChange)
{
    // Cancels the pending steps of the previous change, which are the stop of its faded track and
    // the start of its new one.
    for (const ClockId call : std::exchange(soundTrackDelayCallsIds_, {}))
        animationClock.cancel(call);
    // The delayed stop may just have been cancelled, so tracks that were still fading must be
    // stopped here.
    stopFadedSoundtracks();
    const Ref<SoundAsset> before = std::exchange(currentSoundtrack_, track);
    if (before && overwrite) {
        if (SoundInstance* sound = before->instance())
            sound->fadeTo(0, 200);
        soundTrackForStop_.push_back(before);
        // Comes just after the fade of 200 ms and well before the new start at 0.5 s. The order
        // matters if the same track is played again: a later stop would silence it.
        soundTrackDelayCallsIds_.push_back(
            animationClock.delayedCall(0.21, {this, &SoundManager::stopFadedSoundtracks}));
    }
    // Counts even if no track follows, so that a start still waiting for an earlier track is
    // dropped. If that start holds 5 and the counter is now 6, beginSoundtrack() returns at once.
    const int change = ++soundtrackChange_;
    if (!track || !backgroundMusicEnabled())
        return;
    if (before)
        soundTrackDelayCallsIds_.push_back(animationClock.delayedCall(
            0.5, {this, [this, change, timeToChange] { beginSoundtrack(change, timeToChange); }}));
    else
        beginSoundtrack(change, timeToChange);
}

void SoundManager::stopFadedSoundtracks()
{
    for (const Ref<SoundAsset>& track : std::exchange(soundTrackForStop_, {}))
        track->stop(true);
}

// Runs after a delay or after loading, so it checks again whether the track should start.
void SoundManager::beginSoundtrack(int change, int timeToChange)
{
    // A matching number also means that currentSoundtrack_ is not null, since no start is
    // scheduled for a null track.
    if (change != soundtrackChange_ || !backgroundMusicEnabled())
        return;
    const Callback<> again{this, [this, change, timeToChange] { beginSoundtrack(change, timeToChange); }};
    // Checked before loading, so that a track requested in the background is neither loaded nor
    // played until resume() runs this function again.
    if (isInBackground_)
        waitingSoundtrack_ = again;
    else if (!currentSoundtrack_->loaded())
        currentSoundtrack_->loadToPlay(again);
    else
        currentSoundtrack_->play({}, true, BACKGROUND_VOLUME, timeToChange);
}

void SoundManager::setSoundtrackVolume(double volume, int fadeTime)
{
    // Invalidates the pending restore of an earlier lowerSoundtrack(), which would otherwise
    // override this volume.
    ++soundtrackVolumeChange_;
    if (currentSoundtrack_ && backgroundMusicEnabled())
        currentSoundtrack_->setVolume(volume, fadeTime);
}

void SoundManager::lowerSoundtrack(double volume, double seconds, int restoreFadeTime)
{
    // Must come before the lambda captures the counter, which this call increments. If two calls
    // overlap with the numbers 1 and 2, the first timer finds 2 and does nothing, and the second
    // restores the volume.
    setSoundtrackVolume(volume);
    animationClock.delayedCall(seconds, {this, [this, change = soundtrackVolumeChange_, restoreFadeTime] {
        if (change == soundtrackVolumeChange_)
            setSoundtrackVolume(BACKGROUND_VOLUME, restoreFadeTime);
    }});
}

void SoundManager::stopSoundtrack()
{
    // Drops starts and volume restores that are still waiting. The track itself is remembered, so
    // setBackgroundMusicEnabled() can start it again.
    ++soundtrackChange_;
    ++soundtrackVolumeChange_;
    if (currentSoundtrack_)
        currentSoundtrack_->stop();
}

// Returns null if nothing will play. With a delay, the returned sound has not started yet.
SoundInstance* SoundManager::playSfx(
    SoundAsset* asset, double delayTime, int loops, double volume, double startTime, bool allowMultiple)
{
    if (!asset || !canPlaySfx() || !checkLoaded(asset))
        return nullptr;
    SoundInstance* sound = asset->instance();
    if (!sound)
        return nullptr;
    // Holds a reference so that the sound still exists when a delayed call plays it.
    const auto play = [sound = Ref(sound), volume, startTime, loops, allowMultiple] {
        sound->play(volume * SOUNDS_VOLUME, startTime, loops, allowMultiple);
    };
    if (delayTime == 0)
        play();
    else
        animationClock.delayedCall(delayTime, {this, play});
    return sound;
}

void SoundManager::stopSfx(SoundAsset* asset)
{
    if (SoundInstance* sound = asset && asset->loaded() ? asset->instance() : nullptr)
        sound->stop();
}

void SoundManager::playSfxLoop(
    SoundAsset* asset, double delay, double fadeInTime, double fadeOutTime, double volume)
{
    if (!canPlaySfx() || !checkLoaded(asset))
        return;
    // Ends a running loop of the same asset; its timer would otherwise go on next to the new one.
    stopSfxLoop(asset);
    repeatSfx(asset, delay, fadeInTime, fadeOutTime, volume);
}

// The previous playback is faded out, but not stopped: it continues silently to the end of the sound.
void SoundManager::repeatSfx(
    SoundAsset* asset, double delay, double fadeInTime, double fadeOutTime, double volume)
{
    // Checked on each repeat, because effects may have been turned off or the asset purged during
    // the delay. The loop then ends, as no further call is scheduled.
    if (!canPlaySfx() || !asset->loaded())
        return;
    SfxLoop& loop = sfxLoops_[asset->name()];
    if (loop.current)
        animationClock.tween(loop.current, fadeOutTime).to(VOLUME, 0);
    // Each round plays its own copy, so two can overlap. With a delay of 4 and a fade-out of 1,
    // the first copy fades from 4 to 5 while the second fades in.
    loop.current = asset->instance()->copy();
    loop.current->play(0);
    animationClock.tween(loop.current, fadeInTime).to(VOLUME, volume * SOUNDS_VOLUME);
    loop.next = animationClock.delayedCall(
        delay, {this, [this, asset = Ref(asset), delay, fadeInTime, fadeOutTime, volume] {
        repeatSfx(asset, delay, fadeInTime, fadeOutTime, volume);
    }});
}

void SoundManager::stopSfxLoop(SoundAsset* asset, double fadeTime)
{
    // Extracting the entry also forgets the loop. Nothing happens if the asset has none.
    if (const auto loop = sfxLoops_.extract(asset->name()))
        fadeOut(loop.mapped(), fadeTime);
}

void SoundManager::stopAllSfxLoops(double fadeTime)
{
    for (const auto& [name, loop] : std::exchange(sfxLoops_, {}))
        fadeOut(loop, fadeTime);
}

void SoundManager::fadeOut(const SfxLoop& loop, double time)
{
    // The next repeat is cancelled first, as it would start a new copy. Running tweens are removed
    // so that a fade-in does not work against the fade-out.
    animationClock.cancel(loop.next);
    animationClock.removeTweens(loop.current);
    animationClock.tween(loop.current, time).to(VOLUME, 0);
}

bool SoundManager::canSpeak() const
{
    return Room::current() && voiceoverEnabled() && !isInBackground_;
}

void SoundManager::playBallNumber(int number)
{
    if (number < 1 || number > CardGrid::LAST_BALL || !canSpeak())
        return;
    const double volume = voice()->volume();
    const auto call = [this, number, volume] { play(ballSound("number", number), {}, false, volume); };
    // The number follows as the phrase's completion callback. At a frequency of 0.25, a random
    // value of 0.1 plays the phrase and then the number, while 0.7 plays the number alone.
    if (randomDouble() < voice()->phraseFrequency())
        play(ballSound("phrase", number), {this, call}, false, volume);
    else
        call();
}

void SoundManager::playVoiceover(const std::string& name, bool overwrite, double volume)
{
    if (canSpeak())
        play(name, {}, overwrite, volume * voice()->volume());
}

void SoundManager::playBingo()
{
    // Drawn once and compared twice, which gives the three recordings nearly equal shares; 0.5
    // selects "bingo2".
    const double which = randomDouble();
    playVoiceover(which < 0.33 ? "bingo1" : which < 0.66 ? "bingo2" : "bingo3");
}

void SoundManager::playBadBingo()
{
    playVoiceover(randomDouble() < 0.66 ? "bad_bingo" : "bad_call");
}

SoundInstance* SoundManager::play(
    const std::string& name, Callback<> onComplete, bool overwrite, double volume)
{
    SoundInstance* sound = library()->instance(name);
    if (!sound)
        return nullptr;
    if (overwrite)
        sound->stop();
    sound->play(volume);
    sound->setCompleteCallback(std::move(onComplete));
    return sound;
}

void SoundManager::stop(const std::string& name, bool immediately, int fadeTime)
{
    if (SoundInstance* sound = library()->instance(name))
        sound->fadeTo(0, immediately ? 0 : fadeTime);
}

bool SoundManager::isMuted() const
{
    // The mute flag has no effect outside local builds.
    return muteSoundOnLocal_ && Constants::isLocalBuild();
}

bool SoundManager::backgroundMusicEnabled() const
{
    return !isMuted() && PlatformServices::interceptor()->backgroundMusicEnabled();
}

void SoundManager::setBackgroundMusicEnabled(bool enabled)
{
    // Must be stored first, because playSoundtrack() reads the setting back before it starts the
    // track.
    PlatformServices::interceptor()->setBackgroundMusicEnabled(enabled);
    if (enabled)
        playSoundtrack(currentSoundtrack_);
    else
        stopSoundtrack();
}

bool SoundManager::sfxEnabled() const
{
    return !isMuted() && PlatformServices::interceptor()->sfxEnabled();
}

void SoundManager::setSfxEnabled(bool enabled)
{
    PlatformServices::interceptor()->setSfxEnabled(enabled);
}

bool SoundManager::voiceoverEnabled() const
{
    return !isMuted() && PlatformServices::interceptor()->voiceoverEnabled();
}

void SoundManager::setVoiceoverEnabled(bool enabled)
{
    PlatformServices::interceptor()->setVoiceoverEnabled(enabled);
}

void SoundManager::setSoundLoadQueue(Ref<SoundLoadAssetQueue> queue)
{
    // The old queue is emptied after the new one is in place, and the local reference keeps it
    // alive until then.
    if (const Ref<SoundLoadAssetQueue> before = std::exchange(soundLoadQueue_, std::move(queue)))
        before->emptyUnloadedAndRemoveListeners();
}

void SoundManager::pause()
{
    library()->pauseAll();
    // From here on, canSpeak() refuses voice calls and beginSoundtrack() postpones its track.
    isInBackground_ = true;
}

void SoundManager::resume()
{
    if (!isInBackground_)
        return;
    // Must be cleared before the waiting start runs below, or beginSoundtrack() would postpone it
    // again.
    isInBackground_ = false;
    library()->resumeAll();
    // Emptied before the call, so that the same start does not run again on the next resume().
    std::exchange(waitingSoundtrack_, {})();
}
