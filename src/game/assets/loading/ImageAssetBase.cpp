/*
 * Keeps weak references to the objects that use an image, which decide together with the purge
 * locks whether it may be purged. Subclasses use pathOf() to find the file and upload() to turn
 * the decoded bitmap into a texture.
 */
#include "game/assets/loading/ImageAssetBase.h"

#include "game/assets/AssetsManager.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"

ImageAssetBase::ImageAssetBase(std::string name, std::string uri)
    : AssetBase(std::move(name), std::move(uri), true, Notify::all)
{
}

void ImageAssetBase::addParent(const Object* parent)
{
    // Removing an existing entry first makes a parent that is added twice count once, so one
    // removeParent() is enough.
    std::erase_if(parents_, [parent](const auto& each) { return !each || each == parent; });
    if (parent)
        parents_.emplace_back(parent);
}

void ImageAssetBase::removeParent(const Object* parent)
{
    std::erase_if(parents_, [parent](const auto& each) { return !each || each == parent; });
    if (parents_.empty())
        parentRemoved_.executeAllCallbacks();
}

std::size_t ImageAssetBase::usageCount() const
{
    // Parents destroyed since the last addParent() or removeParent() are still in the list as null
    // references.
    return std::size_t(std::ranges::count_if(parents_, [](const auto& each) { return bool(each); }));
}

void ImageAssetBase::loadForParent(
    const Callback<>& onComplete, const Callback<>& onError, const Object* parent)
{
    addParent(parent);
    load(onComplete, onError);
}

std::string ImageAssetBase::pathOf(std::string_view name)
{
    return std::to_string(layoutHelper()->assetMode()) + "/images/" + std::string(name);
}

Texture ImageAssetBase::upload(Bitmap bitmap, const std::string& name)
{
    if (std::max(bitmap.width, bitmap.height) <= Texture::LARGEST_SIDE)
        return Texture(std::move(bitmap));
    sosTrace("Using fallback not-found texture for " + name, SOSLog::WARNING);
    return AtlasAsset::getNotFoundTexture();
}
