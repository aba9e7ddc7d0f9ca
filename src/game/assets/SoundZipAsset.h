// The voice of an announcer: everything that he says, in one file.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/sound/Sound.h"

class ZipAsset;

/// Its sounds are heard once somebody has put them into the library under their names.
class SoundZipAsset : public AssetBase {
public:
    /// By its path below the folder of all content
    explicit SoundZipAsset(const std::string& uri, const Callback<>& completeCallback = {});
    ~SoundZipAsset() override;

    void purge() override;

    /// By their names, such as "number07". Empty until it is loaded.
    const std::map<std::string, Sound>& soundsList() const { return soundsList_; }

private:
    void startLoading() override;
    void build() override;

    Ref<ZipAsset> zipAsset_;
    std::map<std::string, Sound> soundsList_;
};
