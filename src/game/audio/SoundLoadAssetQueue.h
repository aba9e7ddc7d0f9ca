// Loads the effects in the background, while the player is in the lobby already.
#pragma once
#include "game/assets/loading/AssetQueue.h"

/// An effect that cannot be had is left out; the game goes on without it.
class SoundLoadAssetQueue : public AssetQueue {
public:
    SoundLoadAssetQueue() : AssetQueue("Sound load asset queue") { }

    static AssetList getAllSoundAssets();
    /// Without those of the mini-games.
    static AssetList getFirstSessionSounds();

    void loadFullList(const Callback<>& onComplete) { load(getAllSoundAssets(), onComplete); }

    // What is about to be played comes next.
    void prioritizeRoundSounds();
    void prioritizeCardBuySounds();
    void prioritizeScratchCardSounds();
    void prioritizeSlotMachine();
};
