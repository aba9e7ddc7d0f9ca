#include "game/features/cardBuy/StakeButton.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/models/room/Room.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/effects/BrightnessFilter.h"
#include "runtime/display/Quad.h"

namespace {

// Design pixels (720p)
constexpr double compactWidth = 107, expandedWidth = 187, buttonHeight = 58;

Ref<View> touchSkin()
{
    auto skin = make<Quad>(compactWidth * pxScale(), buttonHeight * pxScale());
    skin->setAlpha(0);
    return skin;
}

void addLine(View* title, const char* text, XTextFieldStyle style, double y)
{
    const auto label =
        make<XTextField>(compactWidth * pxScale(), 40 * pxScale(), style.setStroke(1, BLACK), text);
    label->setY(y * pxScale());
    title->addChild(label);
}

/// Tweens the view's brightness, to flash it white or back.
Tween<BrightnessFilter>& flash(View* view, double from, double to, double delay = 0)
{
    const auto filter = make<BrightnessFilter>(from);
    view->setFilter(filter);
    auto& tween = animationClock.tween(filter, 0.1);
    return tween.to(BRIGHTNESS, to).after(delay);
}

Tween<View>& squash(View* view, double scaleX, double scaleY, double delay = 0)
{
    return animationClock.tween(view, 0.1).to(SCALE_X, scaleX).to(SCALE_Y, scaleY).after(delay);
}

Tween<View>& thenSquash(Tween<View>& tween, double scaleX, double scaleY, double seconds = 0.1)
{
    return tween.then(seconds).to(SCALE_X, scaleX).to(SCALE_Y, scaleY);
}

}

StakeButton::StakeButton()
    : Button(touchSkin()), background_(make<Image>(commonTexture("buttons/button_gray_flat_2")))
{
    const double px = pxScale();
    setHandCursor(true);
    content_->setTouchable(false);
    background_->setScale9Grid(ResizeUtils::getScaledRect(14, 14, 1, 1));
    background_->setWidth(compactWidth * px);
    background_->setHeight(buttonHeight * px);
    content_->addChild(background_);

    addLine(title_, "BOOST", XTextFieldStyle::getButton(16), 22.5);
    addLine(title_, "CARDS", XTextFieldStyle::getButton(24, 0x99ff00), 1.5);
    title_->setPivot(compactWidth / 2 * px, buttonHeight / 2 * px);
    title_->setPosition(title_->pivotX(), title_->pivotY());
    content_->addChild(title_);
    addChild(content_);
}

StakeData* StakeButton::currentStake() const
{
    return Room::current()->stakeData();
}

void StakeButton::stageChanged(bool shown)
{
    Button::stageChanged(shown);
    Room* room = Room::current();
    if (!room)
        return;
    if (!shown)
        return room->removeEventListener(Room::CHANGE, {this, &StakeButton::updateContents});
    room->addEventListener(Room::CHANGE, {this, &StakeButton::updateContents});
    updateContents();
}

void StakeButton::updateContents()
{
    if (stakeLabel_)
        removeStakeLabel();
    else
        squashTitle();
    const StakeData& stake = *currentStake();
    const bool boosted = stake.multiplier > 1;
    if (boosted && !greenArrows_)
        addArrows();
    else if (!boosted && greenArrows_)
        removeArrows();
    if (boosted)
        addStakeLabel(StringUtils::upperCase(stake.label));
    const double width = (boosted ? expandedWidth : compactWidth) * pxScale();
    animationClock.removeTweens(background_);
    animationClock.tween(background_, 0.2).to(WIDTH, width);
    setWidth(width * scaleX());
}

void StakeButton::squashTitle()
{
    animationClock.removeTweens(title_);
    thenSquash(thenSquash(squash(title_, 0.8, 1.3), 1.1, 0.8), 1, 1, 0.08);
    flash(title_, 0, 1).then(0.1).to(BRIGHTNESS, 0);
}

void StakeButton::addArrows()
{
    greenArrows_ = make<Image>(commonTexture("stakes/green_arrows"));
    greenArrows_->alignPivot(HAlign::left, VAlign::center);
    greenArrows_->setPosition(99 * pxScale(), 28 * pxScale());
    greenArrows_->setScaleX(0.5);
    greenArrows_->setScaleY(1.2);
    greenArrows_->setVisible(false);
    content_->addChild(greenArrows_);
    thenSquash(squash(greenArrows_, 1.4, 0.8, 0.1)
                   .onStart({greenArrows_, [arrows = greenArrows_.get()] { arrows->setVisible(true); }}),
        1, 1);
    flash(greenArrows_, 1, 0, 0.2);
}

void StakeButton::removeArrows()
{
    const Ref<Image> arrows = std::exchange(greenArrows_, nullptr);
    animationClock.removeTweens(arrows);
    thenSquash(squash(arrows, 1.4, 0.8), 0, 1.4).onComplete({arrows, &View::destroy});
    flash(arrows, 0, 1);
}

void StakeButton::addStakeLabel(const std::string& text)
{
    stakeLabel_ = make<XTextField>(
        80 * pxScale(), 58 * pxScale(), XTextFieldStyle::getButton(42).setStroke(1, BLACK), text);
    stakeLabel_->centerPivot();
    stakeLabel_->setPosition(149 * pxScale(), 31 * pxScale());
    stakeLabel_->setScaleY(0);
    content_->addChild(stakeLabel_);
    thenSquash(thenSquash(squash(stakeLabel_, 0.8, 1.4, 0.2), 1.2, 0.8), 1, 1, 0.08);
    flash(stakeLabel_, 1, 0, 0.3);
}

void StakeButton::removeStakeLabel()
{
    const Ref<XTextField> label = std::exchange(stakeLabel_, nullptr);
    animationClock.removeTweens(label);
    thenSquash(squash(label, 0.8, 1.4), 1.2, 0).onComplete({label, &View::destroy});
    flash(label, 0, 1);
}
