// A single image file, such as a collection card, trophy or gift.
#pragma once
#include "game/assets/loading/ImageAssetBase.h"
#include "runtime/drawing/Texture.h"

class ImageAssetLoader;

class ImageAsset : public ImageAssetBase {
public:
    /// `url` is relative to the images folder.
    explicit ImageAsset(const std::string& url);
    ~ImageAsset() override;

    void purge() override;

    const std::string& url() const { return name(); }
    /// Empty until loaded.
    const Texture& texture() const { return texture_; }
    /// Memory use in bytes; 0 until loaded.
    std::size_t imageSize() const { return imageSize_; }

private:
    void startLoading() override;
    void build() override;

    Ref<ImageAssetLoader> loader_;
    Texture texture_;
    std::size_t imageSize_ = 0;
};
