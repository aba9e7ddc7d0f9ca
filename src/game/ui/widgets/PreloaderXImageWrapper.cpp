#include "game/ui/widgets/PreloaderXImageWrapper.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/UIConstructor.h"
#include "runtime/display/Quad.h"

PreloaderXImageWrapper::PreloaderXImageWrapper(
    Texture defaultTexture, const std::string& imageURL, bool showPreloaderAnimation, Color idleColor)
    : showPreloaderAnimation_(showPreloaderAnimation)
{
    showBackground(true);
    xImage_ =
        make<XImage>(std::move(defaultTexture), "", Callback<>{this, &PreloaderXImageWrapper::showPreloader},
            Callback<>{this, &PreloaderXImageWrapper::hidePreloader}, idleColor);
    addChild(xImage_);
    xImage_->setImageURL(imageURL);
}

void PreloaderXImageWrapper::showBackground(bool value)
{
    if (value == bool(quad_))
        return;
    if (!value) {
        std::exchange(quad_, nullptr)->destroy();
        std::exchange(avatarCat_, nullptr)->destroy();
        return;
    }
    const double side = 150 * pxScale();
    quad_ = make<Quad>(side, side, 0x0f1825);
    avatarCat_ = make<Image>(commonTexture("avatars/avatar_cat"));
    avatarCat_->setTint(0x303e46);
    avatarCat_->setPosition((side - avatarCat_->width()) / 2, side - avatarCat_->height());
    addChildAt(quad_, 0);
    addChildAt(avatarCat_, 1);
}

void PreloaderXImageWrapper::setWidth(double width)
{
    width_ = width;
    xImage_->setWidth(width);
    placePreloader();
}

void PreloaderXImageWrapper::setHeight(double height)
{
    height_ = height;
    xImage_->setHeight(height);
    placePreloader();
}

void PreloaderXImageWrapper::showPreloader()
{
    if (!showPreloaderAnimation_ || loadingAnimation_)
        return;
    loadingAnimation_ = addChild(UIConstructor::spinner(0.6));
    placePreloader();
}

void PreloaderXImageWrapper::hidePreloader()
{
    if (!loadingAnimation_)
        return;
    loadingAnimation_->removeFromParent();
    std::exchange(loadingAnimation_, nullptr)->dispose();
}

void PreloaderXImageWrapper::placePreloader()
{
    if (loadingAnimation_ && width_ > 0 && height_ > 0)
        loadingAnimation_->setPosition(width_ / 2, height_ / 2);
}
