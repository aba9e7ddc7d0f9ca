// Several pictures that are loaded together.
#pragma once
#include "game/assets/loading/PictureAsset.h"

class ImageAssetLoader;
class TextureAtlas;

class ImagesAtlasAsset : public PictureAsset {
public:
    /// By their paths below the folder of images; the first gives the asset its name.
    explicit ImagesAtlasAsset(std::vector<std::string> names);
    ~ImagesAtlasAsset() override;

    void purge() override;

    /// By the picture's path with "_00000" behind it. The not-found texture for any other, and before all are loaded.
    Texture getTexture(std::string_view name) const;
    /// In bytes of memory; 0 unless they are loaded.
    std::size_t imageSize() const { return imageSize_; }

private:
    void startLoading() override;
    void build() override;

    std::vector<std::string> names_;
    std::vector<Ref<ImageAssetLoader>> loaders_;
    Ref<TextureAtlas> atlas_;
    std::size_t imageSize_ = 0;
};
