// A picture from a file of its own: a card of a collection, a trophy, a present.
#pragma once
#include "game/assets/loading/PictureAsset.h"
#include "runtime/drawing/Texture.h"

class ImageAssetLoader;

class ImageAsset : public PictureAsset {
public:
    /// By its path below the folder of images
    explicit ImageAsset(const std::string& url);
    ~ImageAsset() override;

    void purge() override;

    const std::string& url() const { return name(); }
    /// None until it is loaded.
    const Texture& texture() const { return texture_; }
    /// In bytes of memory; 0 unless it is loaded.
    std::size_t imageSize() const { return imageSize_; }

private:
    void startLoading() override;
    void build() override;

    Ref<ImageAssetLoader> loader_;
    Texture texture_;
    std::size_t imageSize_ = 0;
};
