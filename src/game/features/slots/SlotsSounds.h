// The sounds of the slot machine's reels, and the music that plays during a run of free spins.
#pragma once
#include "game/assets/SoundAsset.h"
#include "game/features/slots/SlotsAnimationState.h"

class SlotsSounds {
public:
    /// Plays one of six spin sounds at random, using all six before repeating one. In speed mode (see
    /// SpeedSpinMode) the sound loops.
    void playReelSpin(bool speedMode);
    void stopReelSpin();
    /// Plays the reel's stop sound after the delay. If the delay is long, plays an anticipation sound
    /// meanwhile.
    static void playReelStop(std::size_t reel, int delayMs);

    /// Loops the music of the slot machine's theme (hell or heaven). Does nothing if music is already playing.
    void startRunMusic(SlotsAnimationState::Type theme);
    /// Returns false if no music was playing.
    bool stopRunMusic();

private:
    std::vector<SoundAsset::Named> unplayedReelSpins_;
    Ref<SoundAsset> reelSpin_, runMusic_;
};
