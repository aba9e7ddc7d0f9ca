// Several image files loaded together as one asset.
#pragma once
#include "game/assets/loading/ImageAssetBase.h"

class ImageAssetLoader;
class TextureAtlas;

class ImagesAtlasAsset : public ImageAssetBase {
public:
    /// `names` are paths relative to the images folder; the first also names the asset.
    explicit ImagesAtlasAsset(std::vector<std::string> names);
    ~ImagesAtlasAsset() override;

    void purge() override;

    /// `name` is the image's path plus "_00000", like the first frame of an animation. Returns the not-found texture
    /// for unknown names and until all images are loaded.
    Texture getTexture(std::string_view name) const;
    /// Memory use in bytes; 0 until loaded.
    std::size_t imageSize() const { return imageSize_; }

private:
    void startLoading() override;
    void build() override;

    std::vector<std::string> names_;
    std::vector<Ref<ImageAssetLoader>> loaders_;
    Ref<TextureAtlas> atlas_;
    std::size_t imageSize_ = 0;
};
