#include "game/assets/ImageAsset.h"

#include "game/assets/loaders/ImageAssetLoader.h"

ImageAsset::ImageAsset(const std::string& url) : ImageAssetBase(url, pathOf(url)) { }

ImageAsset::~ImageAsset() = default;

void ImageAsset::startLoading()
{
    loader_ = make<ImageAssetLoader>(uri());
    startLoader(loader_);
}

void ImageAsset::build()
{
    Bitmap& bitmap = std::exchange(loader_, nullptr)->content().bitmapData;
    imageSize_ = std::size_t(bitmap.width) * bitmap.height * 4;
    texture_ = upload(std::move(bitmap), url());
}

void ImageAsset::purge()
{
    AssetBase::purge();
    texture_ = {};
    imageSize_ = 0;
}
