// The sounds of the running reels, and the music of a free-spin run.
#pragma once
#include "game/assets/SoundAsset.h"
#include "game/features/slots/SlotsAnimationState.h"

class SlotsSounds {
public:
    /// Plays the six variants in random order before any repeats. In speed mode the sound loops.
    void playReelSpin(bool speedMode);
    void stopReelSpin();
    /// Plays the reel's stop sound after the delay, and the anticipation sound during a long one.
    static void playReelStop(std::size_t reel, int delayMs);

    /// Does nothing if the music is playing.
    void startRunMusic(SlotsAnimationState::Type theme);
    /// Returns false if no music was playing.
    bool stopRunMusic();

private:
    std::vector<SoundAsset::Named> unplayedReelSpins_;
    Ref<SoundAsset> reelSpin_, runMusic_;
};
