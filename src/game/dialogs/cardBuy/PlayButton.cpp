#include "game/dialogs/cardBuy/PlayButton.h"

#include "game/assets/AtlasAsset.h"
#include "game/controls/XTextField.h"
#include "game/resize/ResizeUtils.h"
#include "game/utils/EffectsManager.h"
#include "game/utils/LayoutHelper.h"
#include "runtime/display/Image.h"

namespace {

// Pixels of the large pictures
constexpr double faceWidth = 324, faceHeight = 113;

Texture common(std::string_view name)
{
    return AtlasAsset::CommonAtlas()->getTexture(name);
}

Ref<View> star(double x, double y, double degrees)
{
    auto image = make<Image>(common("icons/star"));
    image->setScale(0.416);
    image->setPosition(x * pxScale(), y * pxScale());
    image->setRotation(degrees * std::numbers::pi / 180);
    return image;
}

Ref<View> face()
{
    const double width = faceWidth * pxScale(), height = faceHeight * pxScale();
    auto face = make<View>();
    const auto plate = face->addChild(make<Image>(common("buy_cards/button_play")));
    plate->setScale9Grid(ResizeUtils::getScaledRect(22, 18, 1, 1));
    plate->setWidth(width);
    plate->setHeight(height);
    const auto label = face->addChild(make<XTextField>(width, height, XTextFieldStyle::PlayButton, "PLAY"));
    label->setPosition(-2 * pxScale(), -2 * pxScale());
    face->addChild(star(40, 41, -15));
    face->addChild(star(254, 35, 15));
    return face;
}

}

PlayButton::PlayButton() : Button(face()), jumpHelper_(make<JumpWithHintHelper>(this, true, true))
{
    setHandCursor(true);
    setScaleWhenDown(1);
    setPivot(faceWidth / 2 * pxScale(), faceHeight / 2 * pxScale());
    letGo();
}

void PlayButton::setBaseScale(double scale)
{
    jumpHelper_->scale = scale;
}

void PlayButton::appear(double delay)
{
    const double scale = jumpHelper_->scale;
    animationClock.removeTweens(this);
    animationClock.tween(this, 0.2, Ease::inOut)
        .to(SCALE_X, 0.5 * scale)
        .to(SCALE_Y, 1.3 * scale)
        .after(delay)
        .then(0.2, Ease::inOut)
        .to(SCALE_X, 1.3 * scale)
        .to(SCALE_Y, 0.7 * scale)
        .then(0.4, Ease::outElastic)
        .to(SCALE_X, scale)
        .to(SCALE_Y, scale)
        .onComplete({this, [this] { jumpHelper_->setEnabled(true); }});
}

void PlayButton::flatten()
{
    const double scale = jumpHelper_->scale;
    EffectsManager::removeJump(this);
    animationClock.removeTweens(this);
    animationClock.tween(this, 0.1, Ease::inOut)
        .to(SCALE_X, 1.1 * scale)
        .to(SCALE_Y, 0.85 * scale)
        .then(0.12, Ease::inOut)
        .to(SCALE_X, 0.5 * scale)
        .to(SCALE_Y, 1.4 * scale)
        .then(0.15, Ease::inOut)
        .to(SCALE_X, scale)
        .to(SCALE_Y, 0);
}
