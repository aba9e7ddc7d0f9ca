#include "game/ui/widgets/ImageAssetContainer.h"

#include "game/assets/loading/LoadManager.h"
#include "game/core/LayoutHelper.h"
#include "game/logging/sosTrace.h"

namespace {

/// Returns the texture with a scale and transparent edges that make it fill the size.
Texture fitted(Texture texture, double width, double height)
{
    // The images for small screens have rounded sizes.
    if (std::abs(texture.width() - width) < 1 && std::abs(texture.height() - height) < 1)
        return texture;
    const Rect& region = texture.region;
    const double scale = texture.scale = std::max(region.width / width, region.height / height);
    texture.frame = {(region.width - width * scale) / 2, (region.height - height * scale) / 2, width * scale,
        height * scale};
    return texture;
}

}

ImageAssetContainer::ImageAssetContainer(Source source, Skin loadingSkin)
    : source_(std::move(source)), loadingSkin_(std::move(loadingSkin))
{
}

void ImageAssetContainer::setSource(Source source)
{
    if (source == source_)
        return;
    releaseAsset();
    asset_ = nullptr;
    source_ = std::move(source);
    invalidate(DATA);
}

void ImageAssetContainer::setLoadingSkin(Skin skin)
{
    if (skin == loadingSkin_)
        return;
    loadingSkin_ = std::move(skin);
    invalidate(DATA);
}

void ImageAssetContainer::setFailSkin(Skin skin)
{
    if (skin == failSkin_)
        return;
    failSkin_ = std::move(skin);
    invalidate(DATA);
}

void ImageAssetContainer::setState(std::uint32_t state)
{
    if (state == state_)
        return;
    state_ = state;
    stateIsNew_ = true;
    invalidate(STATE);
}

void ImageAssetContainer::draw()
{
    if (isInvalid(DATA))
        commitSource();
    if (std::exchange(stateIsNew_, false))
        commitState();
}

void ImageAssetContainer::commitSource()
{
    if (const auto* name = std::get_if<std::string>(&source_))
        apply(LoadManager::instance()->getImageAssetByName(*name));
    else if (const auto* asset = std::get_if<Ref<ImageAsset>>(&source_); asset && *asset)
        apply(*asset);
    else if (const auto* texture = std::get_if<Texture>(&source_); texture && *texture)
        setContent(imageWith(*texture));
    else
        setContent(nullptr);
}

void ImageAssetContainer::apply(Ref<ImageAsset> asset)
{
    asset_ = std::move(asset);
    setState(STATE_LOADING);
    if (asset_->loaded())
        loadedAtOnce();
    useAsset();
}

void ImageAssetContainer::useAsset()
{
    const Callback<> ended{this, &ImageAssetContainer::onAssetEnded};
    asset_->loadForParent(ended, ended, this);
}

// May also be called for an asset that has since been replaced.
void ImageAssetContainer::onAssetEnded()
{
    if (!asset_ || asset_->loading())
        return;
    if (asset_->loaded())
        setState(STATE_LOADED);
    else if (!loaded())
        setState(STATE_FAILED);
}

void ImageAssetContainer::releaseAsset()
{
    if (!asset_)
        return;
    sosTrace("ImageAssetContainer.removeAsAssetParent " + asset_->url(), SOSLog::DEBUG);
    asset_->removeParent(this);
}

// If the asset was purged while off the stage, it is reloaded while the old texture stays visible.
void ImageAssetContainer::stageChanged(bool shown)
{
    Control::stageChanged(shown);
    if (!asset_ || keepAssetWhileRemoved)
        return;
    if (shown)
        useAsset();
    else
        releaseAsset();
}

void ImageAssetContainer::dispose()
{
    Control::dispose();
    releaseAsset();
}

void ImageAssetContainer::commitState()
{
    if (state_ == STATE_LOADING)
        setLoading();
    else if (state_ == STATE_FAILED)
        showSkin(failSkin_);
    else if (state_ == STATE_LOADED)
        showLoaded();
}

void ImageAssetContainer::setLoading()
{
    showSkin(loadingSkin_);
    if (image_ && loadingStateImageFilter_)
        image_->setFilter(loadingStateImageFilter_);
}

void ImageAssetContainer::showLoaded()
{
    Image* image = loadedImage();
    if (!image)
        return;
    setContent(image);
    dispatchEvent(LOADED, true);
}

Image* ImageAssetContainer::loadedImage()
{
    if (!asset_ || !asset_->texture())
        return nullptr;
    Image* image = imageWith(imageWidth_ > 0
            ? fitted(asset_->texture(), imageWidth_ * pxScale(), imageHeight_ * pxScale())
            : asset_->texture());
    image->setFilter(nullptr);
    return image;
}

void ImageAssetContainer::showSkin(const Skin& skin)
{
    if (const auto* texture = std::get_if<Texture>(&skin))
        return setContent(imageWith(*texture));
    const auto* view = std::get_if<Ref<View>>(&skin);
    setContent(view ? *view : nullptr);
}

Image* ImageAssetContainer::imageWith(const Texture& texture)
{
    if (!image_) {
        image_ = make<Image>(texture);
        if (tinted_)
            image_->setTint(color_);
    }
    image_->setTexture(texture);
    image_->readjustSize();
    return image_;
}

void ImageAssetContainer::setContent(Ref<View> content)
{
    removeChildren();
    if (!content)
        return;
    addChild(content);
    setSizeInternal(content->width(), content->height());
    alignPivot(hAlign_, vAlign_);
}

void ImageAssetContainer::setPivot(HAlign hAlign, VAlign vAlign)
{
    hAlign_ = hAlign;
    vAlign_ = vAlign;
    alignPivot(hAlign, vAlign);
}

void ImageAssetContainer::setColor(Color color)
{
    if (color == color_)
        return;
    color_ = color;
    tinted_ = color != WHITE;
    if (image_)
        image_->setTint(color);
}
