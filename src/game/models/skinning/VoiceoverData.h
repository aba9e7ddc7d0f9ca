// A voice that calls the balls: a short sample for the inventory, and a pack with everything it says.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/models/skinning/CustomizerItemBase.h"

class SoundAsset;
class SoundZipAsset;

/// Voices with the same asset name share their assets, so a new catalogue does not decode a pack again.
class VoiceoverData : public CustomizerItemBase {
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

    /// Appends the sample and the pack to a screen's assets. The sounds are registered as soon as the pack is loaded.
    void addToLoad(AssetList& list);
    /// Loads the sample, then the pack. `onComplete` is not called if the pack fails.
    void load(const Callback<>& onComplete = {});
    /// Frees the sample and the pack. Registered sounds stay in the sound library.
    void unload();
    /// Registers the pack's sounds in the sound library, replacing those of the previous voice. Returns false if the
    /// pack is not loaded.
    bool useSounds();
    void setCallUseSoundsOnLoad(bool call) { callUseSoundsOnLoad_ = call; }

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
    Ref<SoundZipAsset> soundZipAsset_;
    bool callUseSoundsOnLoad_ = false;
};
