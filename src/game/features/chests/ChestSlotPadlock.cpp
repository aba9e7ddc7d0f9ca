#include "game/features/chests/ChestSlotPadlock.h"

#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/features/chests/ChestSlotView.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/effects/EffectsManager.h"

namespace {

constexpr StringUtils::ShortTime STATIC_TIMEOUT_STRING_FORMAT{
    "H", "m", "m", "sec", "sec", "  ", "  ", "", ""};

}

ChestSlotPadlock::ChestSlotPadlock(const ChestData& chest)
{
    const double px = pxScale();
    setTouchable(false);
    Image* plate = addChild(UIConstructor::icon("controls/chest/timeout_bg"));
    plate->centerPivot();
    rowY_ = std::trunc(plate->height() / 2 + (chest.isSuperTypeAssets() ? 16 : 22) * px);
    plate->setPosition(ChestSlotView::WIDTH * px / 2, rowY_);

    padlockIcon_ = addChild(UIConstructor::icon("controls/chest/padlock"));
    padlockIcon_->centerPivot();
    padlockIcon_->setX(28 * px + padlockIcon_->pivotX());

    timeoutLabel_ =
        addChild(make<XTextField>(160 * px, 40 * px, XTextFieldStyle::getWalrus(32).setShadow(1, 0x1c0c31),
            StringUtils::formatTimeShort(chest.openTimeout(), STATIC_TIMEOUT_STRING_FORMAT)));
    // A long text would overlap the padlock, so it is moved to the right and shrunk.
    double left = 32 * px;
    if (const double padlockRight = padlockIcon_->x() + padlockIcon_->pivotX() - 4 * px;
        left + timeoutLabel_->textBounds().x < padlockRight) {
        left = padlockRight;
        timeoutLabel_->setWidth(188 * px - left);
        timeoutLabel_->setShrinkToFit(true);
    }
    timeoutLabel_->centerPivot();
    timeoutLabel_->setX(left + timeoutLabel_->pivotX());
    removeTweens();
}

ChestSlotPadlock::~ChestSlotPadlock() = default;

void ChestSlotPadlock::dropIn()
{
    for (View* part : std::initializer_list<View*>{padlockIcon_, timeoutLabel_})
        animationClock.tween(part, 0.12, Ease::out)
            .to(Y, part->y() + 13 * pxScale())
            .then(0.28, Ease::outBack)
            .to(Y, part->y());
}

void ChestSlotPadlock::popIn()
{
    EffectsManager::scaleJump(padlockIcon_, 0.5, true, 1);
    EffectsManager::scaleJump(timeoutLabel_, 0.5, false, 1.2);
}

void ChestSlotPadlock::fold()
{
    shrink({});
}

void ChestSlotPadlock::dismiss()
{
    shrink({this, &View::destroy});
    animationClock.tween(this, 0.4).to(ALPHA, 0); // the plate does not shrink
}

void ChestSlotPadlock::shrink(Callback<> onComplete)
{
    removeTweens();
    EffectsManager::scaleJumpDisappear(padlockIcon_, 0.3, 0.1, std::move(onComplete));
    EffectsManager::scaleJumpDisappear(timeoutLabel_, 0.3);
}

void ChestSlotPadlock::removeTweens()
{
    animationClock.removeTweens(padlockIcon_);
    animationClock.removeTweens(timeoutLabel_);
    padlockIcon_->setY(rowY_ + 2 * pxScale());
    timeoutLabel_->setY(rowY_);
}
