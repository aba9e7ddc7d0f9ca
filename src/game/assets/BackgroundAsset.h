// A full-screen background image for a room, collection or tournament.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/drawing/Texture.h"

class ImageAssetLoader;

class BackgroundAsset : public AssetBase {
public:
    /// `path` is relative to the content root. `removable` allows the game to unload the image when the next screen
    /// does not need it.
    explicit BackgroundAsset(const std::string& path, bool removable = true);
    ~BackgroundAsset() override;

    void purge() override;

    /// Covers the stage and may overflow it in one dimension. Empty until loaded.
    const Texture& texture() const { return texture_; }

private:
    void startLoading() override;
    void build() override;

    Ref<ImageAssetLoader> loader_;
    Texture texture_;
};
