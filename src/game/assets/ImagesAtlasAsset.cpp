#include "game/assets/ImagesAtlasAsset.h"

#include "game/assets/AtlasAsset.h"
#include "game/assets/loaders/ImageAssetLoader.h"
#include "runtime/display/TextureAtlas.h"

namespace {

std::string joined(const std::vector<std::string>& names)
{
    std::string text;
    for (const std::string& name : names)
        text += (text.empty() ? "" : ", ") + name;
    return text;
}

}

ImagesAtlasAsset::ImagesAtlasAsset(std::vector<std::string> names)
    : ImageAssetBase(names.empty() ? "" : names.front(), joined(names)), names_(std::move(names))
{
}

ImagesAtlasAsset::~ImagesAtlasAsset() = default;

void ImagesAtlasAsset::startLoading()
{
    loaders_.clear();
    for (const std::string& name : names_)
        loaders_.push_back(make<ImageAssetLoader>(pathOf(name)));
    for (const Ref<ImageAssetLoader>& loader : loaders_)
        startLoader(loader);
}

void ImagesAtlasAsset::build()
{
    atlas_ = make<TextureAtlas>();
    imageSize_ = 0;
    const auto loaders = std::exchange(loaders_, {});
    for (std::size_t i = 0; i < names_.size(); ++i) {
        Bitmap& bitmap = loaders[i]->content().bitmapData;
        imageSize_ += std::size_t(bitmap.width) * bitmap.height * 4;
        atlas_->add(names_[i] + "_00000", upload(std::move(bitmap), names_[i]));
    }
}

Texture ImagesAtlasAsset::getTexture(std::string_view name) const
{
    const Texture* found = atlas_ ? atlas_->find(name) : nullptr;
    return found ? *found : AtlasAsset::getNotFoundTexture();
}

void ImagesAtlasAsset::purge()
{
    AssetBase::purge();
    atlas_ = nullptr;
    imageSize_ = 0;
}
