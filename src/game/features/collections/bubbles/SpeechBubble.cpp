#include "game/features/collections/bubbles/SpeechBubble.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/addViews.h"
#include "runtime/core/Clock.h"

#include <numbers>

namespace {

constexpr double TAIL_OVERLAP = 7;

}

SpeechBubble::SpeechBubble(Ref<Control> content)
{
    content->validate();
    body_ = {0, 0, content->width(), content->height()};
    addPanel(this, "dialogs/chest/window_white_bg", {0, 0, body_.width / pxScale(), body_.height / pxScale()},
        {25, 25, 55, 55});
    addChild(std::move(content));
    tail_ = addChild(UIConstructor::icon("dialogs/chest/window_white_corner"));
    tail_->centerPivot();
    tail_->setTouchable(false);
}

double SpeechBubble::tailLength() const
{
    return tail_->texture().height() - TAIL_OVERLAP * pxScale();
}

void SpeechBubble::setTail(Side side, double shift)
{
    struct Direction {
        double x, y, quarterTurns; // the texture points down
    };
    static constexpr Direction directions[]{{0, -1, 2}, {1, 0, -1}, {0, 1, 0}, {-1, 0, 1}};
    const Direction& outward = directions[std::size_t(side)];

    setPivot(body_.width * (1 + outward.x) / 2, body_.height * (1 + outward.y) / 2);
    const double distance = tailLength() - tail_->texture().height() / 2;
    tail_->setPosition(pivotX() + outward.x * distance + shift, pivotY() + outward.y * distance);
    tail_->setRotation(outward.quarterTurns * std::numbers::pi / 2);
}

void SpeechBubble::pop()
{
    animationClock.removeTweens(this);
    setScale(0);
    animationClock.tween(this, 0.3, Ease::outBack).to(SCALE, 1);
}
