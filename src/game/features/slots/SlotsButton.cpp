/*
 * Turns touches into a press state, the sinking look and three events. An invisible quad of fixed
 * size takes the touches, while a separate untouchable face holds the plate, the text and the
 * optional shadow and is what shrinks. Touches and setEnabled both end in updateLook, which
 * derives the look from the press and the enabled flag together.
 */
#include "game/features/slots/SlotsButton.h"

#include "game/features/slots/slotsLayout.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Scale9Image.h"

SlotsButton::SlotsButton(
    std::string_view texture, std::string text, const XTextFieldStyle& style, Point pressedScale)
    : pressedScale_(pressedScale)
{
    const Image* plate = face_->addChild(slots::centeredImage(texture));
    face_->addChild(make<XTextField>(0, 0, style, std::move(text)))->centerPivot();
    face_->setTouchable(false);
    // The touch area keeps its size while the face shrinks.
    Quad* area = addChild(make<Quad>(plate->width(), plate->height()));
    area->centerPivot();
    area->setAlpha(0);
    addChild(face_);
    setHandCursor(true);
}

void SlotsButton::addPressedShadow()
{
    // The constructor adds the plate first, so the front child gives the shadow its size.
    const View* plate = face_->children().front();
    shadow_ = make<Scale9Image>(slots::texture("slots/button_shadow"), ResizeUtils::scaleRect({40, 0, 1, 0}));
    shadow_->setWidth(plate->width());
    shadow_->setHeight(plate->height());
    shadow_->centerPivot();
    shadow_->setAlpha(0);
    face_->addChild(shadow_);
}

void SlotsButton::setEnabled(bool enabled)
{
    if (std::exchange(enabled_, enabled) == enabled)
        return;
    setHandCursor(enabled);
    updateLook();
}

void SlotsButton::touched(const Touches& touches)
{
    const Touch& touch = touches.changed();
    // Later phases still pass while disabled, so a press that began earlier can end and report
    // RELEASED.
    if (!enabled_ && touch.phase == TouchPhase::began)
        return;
    const bool wasDown = press_.down();
    const bool triggered = press_.follow(touch, bounds().contains(touch.in(this)));
    if (press_.down() != wasDown) {
        updateLook();
        if (wasDown)
            dispatchEvent(RELEASED);
        else if (touch.phase == TouchPhase::began)
            dispatchEvent(PRESSED);
    }
    // Read after the events above, so a listener that disables the button there also prevents
    // TRIGGERED.
    if (triggered && enabled_)
        dispatchEvent(TRIGGERED);
}

void SlotsButton::updateLook()
{
    const bool sunk = press_.down() || !enabled_;
    const Point scale = sunk ? pressedScale_ : Point{1, 1};
    // Drops a tween still running from the opposite change, which would fight over the scale.
    animationClock.removeTweens(face_);
    animationClock.tween(face_, sunk ? 0.07 : 0.3, sunk ? Ease::linear : Ease::outBack)
        .to(SCALE_X, scale.x)
        .to(SCALE_Y, scale.y);
    if (!shadow_)
        return;
    animationClock.removeTweens(shadow_);
    animationClock.tween(shadow_, 0.07).to(ALPHA, sunk ? 1 : 0);
}
