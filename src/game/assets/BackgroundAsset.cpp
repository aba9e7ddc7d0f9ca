#include "game/assets/BackgroundAsset.h"

#include "game/assets/loaders/ImageAssetLoader.h"
#include "game/core/LayoutHelper.h"

BackgroundAsset::BackgroundAsset(const std::string& path, bool removable) : AssetBase(path, path, removable)
{
}

BackgroundAsset::~BackgroundAsset() = default;

void BackgroundAsset::startLoading()
{
    const LayoutHelper& layout = *layoutHelper();
    // A window can be resized at any time, so it gets the full-size image.
    loader_ = layout.canvasLayoutMode()
        ? make<ImageAssetLoader>(uri())
        : make<ImageAssetLoader>(uri(), layout.stageWidth(), layout.stageHeight());
    startLoader(loader_);
}

void BackgroundAsset::build()
{
    texture_ = Texture(std::move(std::exchange(loader_, nullptr)->content().bitmapData));
}

void BackgroundAsset::purge()
{
    AssetBase::purge();
    texture_ = {};
}
