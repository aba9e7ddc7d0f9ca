#include "game/features/round/hud/ConnectionProblemIndicator.h"

#include "game/assets/AtlasAsset.h"

namespace {

constexpr double BLINK_TIME = 0.7;

}

ConnectionProblemIndicator::ConnectionProblemIndicator()
    : image_(addChild(make<Image>(commonTexture("game/connection_warning"))))
{
    image_->centerPivot();
    image_->setVisible(false);
    setTouchable(false);
}

void ConnectionProblemIndicator::show()
{
    if (!std::exchange(showing_, true))
        blink();
}

void ConnectionProblemIndicator::hide()
{
    if (!std::exchange(showing_, false))
        return;
    animationClock.cancel(nextBlink_);
    image_->setVisible(false);
}

void ConnectionProblemIndicator::blink()
{
    image_->setVisible(!image_->visible());
    nextBlink_ = animationClock.delayedCall(BLINK_TIME, {this, &ConnectionProblemIndicator::blink});
}
