#include "game/features/store/BonusBadge.h"

#include "game/core/LayoutHelper.h"
#include "game/features/store/storeViews.h"
#include "game/ui/UIConstructor.h"
#include "runtime/core/Clock.h"

using namespace storeViews;

namespace {

constexpr double BADGE_WIDTH = 144;

}

BonusBadge::BonusBadge(std::string_view texture, std::uint32_t percentBonus)
    : ribbon_(addChild(UIConstructor::icon(texture)))
{
    setTouchable(false);
    ribbon_->setScale9Grid(Rect{30 * pxScale(), 0, 2 * pxScale(), 0});
    ribbon_->setPivotX(ribbon_->width());
    ribbon_->setWidth(BADGE_WIDTH * pxScale());
    const auto style = [](int size) { return XTextFieldStyle::getWalrus(size).setShadow(1.2, 0x1d0c30); };
    topLabel_ = addLabel(this, style(30), {-116, -1, 106, 38}, std::to_string(percentBonus) + "%");
    bottomLabel_ = addLabel(this, style(17), {-116, 27, 106, 24}, "MORE");
}

void BonusBadge::animateAppearance(double delay)
{
    const double scale = ribbon_->scaleX();
    ribbon_->setScaleX(0);
    animationClock.tween(ribbon_, 0.2, Ease::out)
        .to(SCALE_X, 1.2 * scale)
        .after(delay)
        .then(0.15, Ease::inCubicOutBack)
        .to(SCALE_X, scale);
    quickPop(topLabel_, delay);
    quickPop(bottomLabel_, delay);
}
