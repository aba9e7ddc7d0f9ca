/*
 * Builds a plate with two lines of text and a padlock, then animates nothing but the padlock's
 * rotation. swingIn() and shake() make one opening turn and hand over to swing(), which calls
 * itself from its completion callback with less time and a smaller, opposite angle. These two and
 * swingOut() first remove the padlock's running tweens, so a new movement replaces the old one
 * instead of competing with it.
 */
#include "game/features/cardBuy/CardLevelLock.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Clock.h"
#include "runtime/core/angle.h"
#include "runtime/core/random.h"

namespace {

// Design pixels (720p)
constexpr double cardWidth = 219, plateWidth = 157;

Ref<XTextField> line(XTextFieldStyle style, std::string text, double y)
{
    auto label =
        make<XTextField>(cardWidth * pxScale(), 45 * pxScale(), style.setShadow(1.2), std::move(text));
    label->setY(y * pxScale());
    return label;
}

}

CardLevelLock::CardLevelLock(int unlockLevel, int padlockStartTweenAngle)
    : startAngle_(radians(padlockStartTweenAngle))
    , padlock_(make<Image>(commonTexture("buy_cards/gray_padlock")))
{
    const double px = pxScale();
    setTouchable(false);
    const auto plate = addChild(make<Image>(commonTexture("buy_cards/gray_bg")));
    plate->setScale9Grid(ResizeUtils::getScaledRect(27, 0, 2, 0));
    plate->setWidth(plateWidth * px);
    // Centres the plate on the card: (219 - 157) / 2 leaves 31 design pixels on each side.
    plate->setPosition((cardWidth - plateWidth) / 2 * px, 171 * px);
    // The padlock turns about this pivot, and the position below places the pivot rather than the
    // image's corner.
    padlock_->setPivot(24.8 * px, 10.85 * px);
    padlock_->setPosition(202 * px, 12 * px);
    addChild(padlock_);
    addChild(line(XTextFieldStyle::getWalrus(23, 0xffe400), "Unlocks at", 137));
    addChild(line(XTextFieldStyle::getWalrus(33), "Level " + std::to_string(unlockLevel), 174));
}

void CardLevelLock::swingIn()
{
    animationClock.removeTweens(padlock_);
    animationClock.tween(padlock_, 0.4, Ease::out)
        .to(ROTATION, startAngle_)
        .after(0.1)
        .onComplete({this, [this] { swing(0.4, -0.6 * startAngle_); }});
}

void CardLevelLock::swingOut()
{
    animationClock.removeTweens(padlock_);
    animationClock.tween(padlock_, 0.3, Ease::out).to(ROTATION, -startAngle_).after(0.3);
}

void CardLevelLock::shake()
{
    const double angle = radians(13 + 10 * randomDouble());
    animationClock.removeTweens(padlock_);
    animationClock.tween(padlock_, 0.1, Ease::out).to(ROTATION, angle).onComplete({this, [this, angle] {
        swing(0.4, -0.8 * angle);
    }});
}

void CardLevelLock::swing(double time, double rotation, Ease first)
{
    auto& toMiddle = animationClock.tween(padlock_, time / 2, first).to(ROTATION, 0);
    // The tween to the middle is already queued, so stopping here leaves the padlock at rotation
    // 0. The limit is 0.45 degrees: a first swing of 12 degrees continues with -9.6, 7.68 and so
    // on, and drops below it after 15 reductions.
    if (std::abs(rotation) < std::numbers::pi / 400)
        return;
    toMiddle.then(time / 2, Ease::out).to(ROTATION, rotation).onComplete({this, [this, time, rotation] {
        swing(time * 0.9, rotation * -0.8);
    }});
}
