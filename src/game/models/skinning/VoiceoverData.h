// A caller's voice, which announces the balls. It has a short sample for the inventory, and a pack with all its
// sounds.
#pragma once
#include "game/assets/SoundZipAsset.h"
#include "game/models/skinning/SkinAsset.h"
#include "game/models/skinning/SkinBase.h"

class SoundAsset;

/// Voices with the same asset name share their assets.
class VoiceoverData : public SkinBase {
public:
    /// The sample has loaded or failed; check isSampleLoaded().
    static constexpr EventType<> EVENT_SAMPLE_LOADED{"EVENT_SAMPLE_LOADED"};

    /// The default voice.
    VoiceoverData() = default;
    explicit VoiceoverData(const protocol::CustomVoiceOver& record);

    const std::string& assetName() const { return assetName_; }
    /// The probability that a phrase precedes a ball's number.
    double phraseFrequency() const { return phraseFrequency_; }
    double volume() const;

    /// Appends the sample and the pack to the list of assets that a screen waits for. Calls useSounds() as soon as
    /// the pack is loaded.
    void addToLoad(AssetList& list) override;
    /// Loads the sample, then the pack, even if the sample has failed. Calls `onComplete` if the pack loads and
    /// `onError` if the pack fails.
    void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) override;
    /// Frees the sample and the pack. Registered sounds stay in the sound library.
    void unload() override;
    bool isUsable() const override { return isPackLoaded(); }
    bool loadFailed() const override { return soundZipAsset_ && soundZipAsset_->failed(); }
    /// Registers the pack's sounds in the sound library, replacing those of the previous voice but no other
    /// sounds. Returns false if the pack is not loaded.
    bool useSounds();

    bool isSampleLoaded() const;
    bool isPackLoaded() const;
    bool isLoaded() const { return isSampleLoaded() && isPackLoaded(); }
    // Null until addToLoad() or load()
    SoundAsset* sampleAsset() const { return sampleAsset_; }
    SoundZipAsset* soundZipAsset() const { return soundZipAsset_; }

private:
    void takeAssets();
    void useSoundsIfRequested();
    void onSampleFinished();
    void onPackLoaded();

    std::string assetName_ = "default";
    double phraseFrequency_ = 0.033;
    Ref<SoundAsset> sampleAsset_;
    Ref<SkinAsset<SoundZipAsset>> soundZipAsset_;
    Callback<> onLoadError_;
    bool callUseSoundsOnLoad_ = false; // call useSounds() once the pack has loaded
};
