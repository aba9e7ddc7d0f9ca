#include "game/features/chests/ChestSlotIcon.h"

#include "game/core/LayoutHelper.h"
#include "game/features/chests/ChestSlotView.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double LOCKED_OFFSET = 73;

Tween<ChestSlotIcon>& squash(Tween<ChestSlotIcon>& tween, double scaleX, double scaleY)
{
    return tween.to(SCALE_X, scaleX).to(SCALE_Y, scaleY);
}

}

ChestSlotIcon::ChestSlotIcon(const ChestData& chest)
    : ChestPartsView(chest.type(), 0.78, InitState::shown, 0, -14 * pxScale())
    , halfHeight_(height() / scale() / 2)
    , shiftY_(chest.chestIconShiftY())
    , raisedOffset_(chest.isSuperTypeAssets() ? 40 : 25)
{
    setTouchable(false);
    setScale(1);
    setPosition(ChestSlotView::WIDTH * pxScale() / 2, restY(LOCKED_OFFSET));
}

double ChestSlotIcon::restY(double offset) const
{
    return halfHeight_ + (offset + shiftY_) * pxScale();
}

void ChestSlotIcon::tweenJumpAppearChest(double delay, bool raised, Callback<> onComplete)
{
    setY(restY(120));
    auto& rise = squash(animationClock.tween(this, 0.4, Ease::outBack), 1, 0.8)
                     .to(Y, halfHeight_ + 30 * pxScale())
                     .after(delay);
    auto& fall =
        squash(rise.then(0.3, Ease::inBack), 0.8, 1.2).to(Y, restY(raised ? raisedOffset_ : LOCKED_OFFSET));
    squash(fall.then(0.8, Ease::outElastic), 1, 1).onComplete(std::move(onComplete));
}

void ChestSlotIcon::tweenJumpDisappearChest()
{
    setScale(1);
    auto& rise = squash(animationClock.tween(this, 0.4, Ease::in), 1.2, 0.8).to(Y, restY(10));
    squash(rise.then(0.3, Ease::in), 0.8, 1.2).to(Y, restY(140));
}

void ChestSlotIcon::tweenJumpActivateChest()
{
    setScale(1);
    auto& crouch = squash(animationClock.tween(this, 0.1, Ease::out), 1.15, 0.85).to(Y, restY(90));
    auto& rise = squash(crouch.then(0.1, Ease::out), 0.85, 1.1).to(Y, restY(15));
    auto& dip = squash(rise.then(0.1, Ease::in), 1.1, 0.9).to(Y, restY(34));
    squash(dip.then(0.2, Ease::outBack), 1, 1).to(Y, restY(raisedOffset_));
}

void ChestSlotIcon::tweenShakeChest(double delay, int count)
{
    auto& wide = squash(animationClock.tween(this, 0.13, Ease::out), 1.04, 0.96).after(delay);
    auto& narrow = squash(wide.then(0.13, Ease::out), 0.96, 1.02);
    auto& settle = squash(narrow.then(0.55, Ease::outElastic), 1, 1);
    if (count != 0)
        settle.onComplete({this, [this, count] { tweenShakeChest(1, std::max(count - 1, -1)); }});
}
