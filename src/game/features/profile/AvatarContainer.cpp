#include "game/features/profile/AvatarContainer.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/models/Player.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/UIUtils.h"
#include "game/ui/widgets/XImage.h"
#include "runtime/display/Quad.h"

namespace {

constexpr Color BACKGROUND_COLOR = 0x0f1825, CAT_COLOR = 0x303e46;
constexpr double CAT_FRAME_HEIGHT = 150; // the frame height that the cat placeholder is designed for
constexpr double CORNER_RADIUS = 17;

}

AvatarContainer::AvatarContainer(double width, double height)
    : widthScaled_(width * pxScale())
    , heightScaled_(height * pxScale())
    , imageContainer_(addChild(make<View>()))
{
    addPlaceholder();
    imageContainer_->setMask(
        UIUtils::createRoundedRectMaskCanvas(width - 2, height - 2, CORNER_RADIUS, 1, 1));
    const auto border = addChild(make<Image>(commonTexture("dialogs/profile/avatar_border")));
    border->setScale9Grid(ResizeUtils::getScaledRect(18, 18, 4, 4));
    border->setWidth(widthScaled_);
    border->setHeight(heightScaled_);
}

AvatarContainer::~AvatarContainer() = default;

void AvatarContainer::addPlaceholder()
{
    imageContainer_->addChild(make<Quad>(widthScaled_, heightScaled_, BACKGROUND_COLOR));
    const auto cat = imageContainer_->addChild(UIConstructor::icon("avatars/avatar_cat"));
    cat->setTint(CAT_COLOR);
    cat->alignPivot(HAlign::center, VAlign::bottom);
    cat->setScale(heightScaled_ / pxScale() / CAT_FRAME_HEIGHT);
    cat->setPosition(widthScaled_ / 2, heightScaled_);
}

void AvatarContainer::loadBySource(const std::string& url, const std::string& facebookId)
{
    const std::string source = Player::getAvatarURL(url, facebookId, int(widthScaled_), int(heightScaled_));
    if (source == source_)
        return;
    source_ = source;
    if (source.empty() || source == "0")
        dropImage();
    else
        loadURL(source);
}

void AvatarContainer::loadURL(const std::string& url)
{
    if (!avatarImage_) {
        avatarImage_ = imageContainer_->addChild(
            make<XImage>(AtlasAsset::getEmptyTexture(), "", Callback<>{this, &AvatarContainer::showLoading},
                Callback<>{this, &AvatarContainer::hideLoading}));
        avatarImage_->addEventListener(COMPLETE, {this, &AvatarContainer::showImage});
    }
    avatarImage_->setVisible(false);
    avatarImage_->setImageURL(url);
    if (avatarImage_->loaded())
        showImage();
}

// Clips the image to the frame. A larger image than requested is reduced first, or only a part of the face would show.
void AvatarContainer::showImage()
{
    isLoaded_ = true;
    avatarImage_->readjustSize();
    const Texture& texture = avatarImage_->texture();
    avatarImage_->setScale(
        std::min(1.0, std::max(widthScaled_ / texture.width(), heightScaled_ / texture.height())));
    avatarImage_->centerPivot();
    avatarImage_->setPosition(widthScaled_ / 2, heightScaled_ / 2);
    avatarImage_->setVisible(true);
}

void AvatarContainer::showLoading()
{
    if (loadingAnimation_)
        return;
    loadingAnimation_ = imageContainer_->addChild(UIConstructor::spinner(0.6));
    loadingAnimation_->setPosition(widthScaled_ / 2, heightScaled_ / 2);
}

// Also called when loading fails; the placeholder then stays.
void AvatarContainer::hideLoading()
{
    if (loadingAnimation_)
        std::exchange(loadingAnimation_, nullptr)->destroy();
}

void AvatarContainer::dropImage()
{
    if (avatarImage_)
        std::exchange(avatarImage_, nullptr)->destroy();
    hideLoading();
}

void AvatarContainer::clean()
{
    source_.clear();
    dropImage();
}
