// Loads the sound effects in the background.
#pragma once
#include "game/assets/loading/AssetQueue.h"

/// An effect that fails to load is skipped.
class SoundLoadAssetQueue : public AssetQueue {
public:
    SoundLoadAssetQueue() : AssetQueue("Sound load asset queue") { }

    static AssetList getAllSoundAssets();
    /// Returns the sounds that a new player needs: all but those of the mini-games.
    static AssetList getFirstSessionSounds();
    static AssetList getMiniGameSounds();

    void loadFullList(const Callback<>& onComplete) { load(getAllSoundAssets(), onComplete); }

    // These move sounds that are needed soon to the front of the queue.
    void prioritizeRoundSounds();
    void prioritizeCardBuySounds();
    void prioritizeScratchCardSounds();
    void prioritizeSlotMachine();
};
