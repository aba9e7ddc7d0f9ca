#include "game/ui/widgets/TooltipManager.h"

#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Stage.h"

namespace {

// In design pixels
constexpr double FINGER_SHIFT = 15; // between the anchor and the tail
constexpr double EDGE = 30; // from the sides of the stage

}

void TooltipManager::showTooltip(View* anchor, std::string content, Tooltip::Align align, Point anchorShift)
{
    popAway();
    const double scale = layoutHelper()->newBarScale();
    Tooltip* tooltip =
        gameManager()->stage()->addChild(make<Tooltip>(anchor, std::move(content), align, anchorShift));
    current_ = tooltip;
    tooltip->setScale(scale);
    tooltip->validate();
    place();
    tooltip->setScale(0);
    tooltip->setAlpha(0.6);
    animationClock.tween(tooltip, 0.3, Ease::outBack).to(SCALE, scale).to(ALPHA, 1);
}

void TooltipManager::removeTooltip(const View* anchor)
{
    if (current_ && (current_->anchor() == anchor || !current_->anchor())) // or its anchor is being destroyed
        popAway();
}

void TooltipManager::place()
{
    const Rect anchor = current_->anchor()->boundsIn(nullptr);
    const double gap = FINGER_SHIFT * layoutHelper()->newBarScale() * pxScale();
    Point at{anchor.x + anchor.width / 2, anchor.y + anchor.height / 2};
    switch (current_->align()) {
    case Tooltip::Align::top:
        current_->alignPivot(HAlign::center, VAlign::bottom);
        at.y = anchor.y - gap;
        break;
    case Tooltip::Align::bottom:
        current_->alignPivot(HAlign::center, VAlign::top);
        at.y = anchor.bottom() + gap;
        break;
    case Tooltip::Align::left:
        current_->alignPivot(HAlign::right, VAlign::center);
        at.x = anchor.x - gap;
        break;
    case Tooltip::Align::right:
        current_->alignPivot(HAlign::left, VAlign::center);
        at.x = anchor.right() + gap;
        break;
    }
    const Point shift = current_->anchorShift();
    current_->setPosition(at.x + shift.x, at.y + shift.y);
    if (current_->align() == Tooltip::Align::top || current_->align() == Tooltip::Align::bottom)
        keepOnStage(current_->x());
}

// Shifts the bubble while its tail keeps pointing at the anchor.
void TooltipManager::keepOnStage(double x)
{
    const double scale = layoutHelper()->newBarScale(), edge = EDGE * pxScale() * scale;
    const double left = x - current_->width() / 2, right = x + current_->width() / 2;
    double beyond = 0;
    if (left < edge)
        beyond = left - edge;
    else if (right > layoutHelper()->stageWidth() - edge)
        beyond = right + edge - layoutHelper()->stageWidth();
    current_->setPivotX(current_->pivotX() + beyond / scale);
    current_->moveTailX(beyond / scale);
}

void TooltipManager::popAway()
{
    if (!current_)
        return;
    animationClock.removeTweens(current_);
    animationClock.tween(current_.get(), 0.2)
        .to(SCALE, 0)
        .to(ALPHA, 0)
        .onComplete({current_.get(), &View::destroy});
    current_ = nullptr;
}
