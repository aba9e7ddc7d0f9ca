#include "game/features/cardBuy/PlayButton.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/angle.h"
#include "runtime/display/Image.h"

namespace {

// Design pixels (720p)
constexpr double skinWidth = 324, skinHeight = 113;

/// Makes the text look engraved in the green plate.
XTextFieldStyle labelStyle()
{
    constexpr Color edge = 0x12603c;
    XTextFieldStyle style = XTextFieldStyle::PlayButton;
    style.shadowColor = edge;
    return style.setStroke(1.5, edge);
}

Ref<View> star(double x, double y, double degrees)
{
    auto image = make<Image>(commonTexture("icons/star"));
    image->setScale(0.416);
    image->setPosition(x * pxScale(), y * pxScale());
    image->setRotation(radians(degrees));
    return image;
}

Ref<View> makeSkin()
{
    const double width = skinWidth * pxScale(), height = skinHeight * pxScale();
    auto skin = make<View>();
    skin->addChild(make<Image>(commonTexture("buy_cards/button_play")));
    const auto label = skin->addChild(make<XTextField>(width, height, labelStyle(), "PLAY"));
    label->setPosition(-2 * pxScale(), -2 * pxScale());
    skin->addChild(star(40, 41, -15));
    skin->addChild(star(254, 35, 15));
    return skin;
}

}

PlayButton::PlayButton() : Button(makeSkin()), jumpHelper_(make<JumpWithHintHelper>(this, true, true))
{
    setHandCursor(true);
    setScaleWhenDown(1);
    setPivot(skinWidth / 2 * pxScale(), skinHeight / 2 * pxScale());
    disablePressFeedback();
}

void PlayButton::setBaseScale(double scale)
{
    jumpHelper_->scale = scale;
}

void PlayButton::show()
{
    stop();
    setScale(jumpHelper_->scale);
    onAppeared();
}

void PlayButton::hide()
{
    stop();
    setScale(0);
}

void PlayButton::stop()
{
    disablePressFeedback();
    EffectsManager::removeJump(this);
    animationClock.removeTweens(this);
}

void PlayButton::appear(double delay)
{
    const double scale = jumpHelper_->scale;
    hide();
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
        .onComplete({this, &PlayButton::onAppeared});
}

void PlayButton::onAppeared()
{
    jumpHelper_->setEnabled(true);
    // Jumping shows a new player where to tap.
    if (TutorialManager::isFirstStartTutorEnabled())
        EffectsManager::jump(this,
            {.count = 10000,
                .minScale = jumpHelper_->scale,
                .maxScale = 1.05 * jumpHelper_->scale,
                .timeIn = 0.15,
                .timeOut = 0.12,
                .delay = 1.2,
                .delayCount = 2,
                .delayOnStart = 1.2,
                .brightness = 2.2});
}

void PlayButton::flatten()
{
    const double scale = jumpHelper_->scale;
    stop();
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
