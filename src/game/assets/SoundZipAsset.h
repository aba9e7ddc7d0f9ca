// The voice pack of one of the callers, who announce the balls: all of their calls in one zip file.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/sound/Sound.h"

class ZipAsset;

/// Loading only decodes the sounds. The asset's owner must add them to the SoundLibrary before SoundManager can play
/// them.
class SoundZipAsset : public AssetBase {
public:
    /// `uri` is relative to the content root.
    explicit SoundZipAsset(const std::string& uri, const Callback<>& completeCallback = {});
    ~SoundZipAsset() override;

    void purge() override;

    /// The sounds by name, such as "number07". Empty until loaded.
    const std::map<std::string, Sound>& soundsList() const { return soundsList_; }

private:
    void startLoading() override;
    void build() override;

    Ref<ZipAsset> zipAsset_;
    std::map<std::string, Sound> soundsList_;
};
