#include "game/ui/widgets/Blackout.h"

#include "runtime/core/Clock.h"
#include "runtime/display/Stage.h"

Blackout::Blackout(double blackoutAlpha, double tweenTime)
    : blackoutAlpha_(blackoutAlpha), tweenTime_(tweenTime)
{
    addEventListener(ENTER_FRAME, {this, &Blackout::updateVisibility});
}

void Blackout::stageChanged(bool shown)
{
    animationClock.removeTweens(quad_);
    if (!shown)
        return;
    resize();
    quad_->setAlpha(tweenTime_ > 0 ? 0 : blackoutAlpha_);
    if (tweenTime_ > 0)
        animationClock.tween(quad_, tweenTime_).to(ALPHA, blackoutAlpha_).onComplete({this, [this] {
            dispatchEvent(COMPLETE);
        }});
}

void Blackout::resize()
{
    if (stage())
        quad_->setSize(stage()->stageWidth(), stage()->stageHeight());
}

void Blackout::updateVisibility()
{
    if (ignoreTopLevel || animationClock.hasTweens(quad_)) // it is fading in
        return;
    const View* layer = parent()->parent();
    const bool onTop = layer && layer->children().back() == parent();
    quad_->setAlpha(onTop ? blackoutAlpha_ : 0);
}
