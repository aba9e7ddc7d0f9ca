#include "game/features/slots/SlotsSounds.h"

#include "game/audio/SoundManager.h"
#include "runtime/core/random.h"

namespace {

constexpr std::array reelStops{
    SoundAsset::SlotsReelStop_03, SoundAsset::SlotsReelStop_02, SoundAsset::SlotsReelStop_01};
constexpr int ANTICIPATION_DELAY_MS = 800;
constexpr double MUSIC_VOLUME = 0.6;

}

void SlotsSounds::playReelSpin(bool speedMode)
{
    if (unplayedReelSpins_.empty()) {
        unplayedReelSpins_ = {SoundAsset::SlotsReelSpin_01, SoundAsset::SlotsReelSpin_02,
            SoundAsset::SlotsReelSpin_03, SoundAsset::SlotsReelSpin_04, SoundAsset::SlotsReelSpin_05,
            SoundAsset::SlotsReelSpin_06};
        shuffle(unplayedReelSpins_);
    }
    if (speedMode)
        stopReelSpin();
    reelSpin_ = unplayedReelSpins_.back()();
    unplayedReelSpins_.pop_back();
    SoundManager::instance()->playSfx(reelSpin_, 0, speedMode ? 1000 : 0);
}

void SlotsSounds::stopReelSpin()
{
    if (const Ref<SoundAsset> sound = std::exchange(reelSpin_, nullptr))
        SoundManager::instance()->stopSfx(sound);
}

void SlotsSounds::playReelStop(std::size_t reel, int delayMs)
{
    SoundManager* sounds = SoundManager::instance();
    if (delayMs > ANTICIPATION_DELAY_MS) {
        sounds->playSfx(SoundAsset::SlotsReelAnticipation(), 0.3, 0, 0.5);
        animationClock.delayedCall(
            1.65, {sounds, [sounds] { sounds->stopSfx(SoundAsset::SlotsReelAnticipation()); }});
    }
    sounds->playSfx(reelStops.at(reel)(), delayMs / 1000.0);
}

void SlotsSounds::startRunMusic(SlotsAnimationState::Type theme)
{
    if (runMusic_)
        return;
    const bool hell = theme == SlotsAnimationState::HELL;
    const double period = hell ? 14.8 : 7.7, fade = hell ? 0.05 : 0.1;
    runMusic_ = hell ? SoundAsset::SlotsDevilFreeSpinsMusic() : SoundAsset::SlotsAngelFreeSpinsMusic();
    SoundManager::instance()->playSfxLoop(runMusic_, period, fade, fade, MUSIC_VOLUME);
}

bool SlotsSounds::stopRunMusic()
{
    const Ref<SoundAsset> music = std::exchange(runMusic_, nullptr);
    if (music)
        SoundManager::instance()->stopSfxLoop(music, 0.1);
    return bool(music);
}
