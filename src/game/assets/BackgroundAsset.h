// A picture behind everything: of a room, a collection, a tournament.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/drawing/Texture.h"

class ImageAssetLoader;

class BackgroundAsset : public AssetBase {
public:
    /// By its path below the folder of all content
    explicit BackgroundAsset(const std::string& path, bool removable = true);
    ~BackgroundAsset() override;

    void purge() override;

    /// It covers the stage; its sides or its top and bottom may stand out. None until it is loaded.
    const Texture& texture() const { return texture_; }

private:
    void startLoading() override;
    void build() override;

    Ref<ImageAssetLoader> loader_;
    Texture texture_;
};
