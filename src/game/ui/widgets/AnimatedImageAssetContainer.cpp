#include "game/ui/widgets/AnimatedImageAssetContainer.h"

#include "runtime/core/Clock.h"

void AnimatedImageAssetContainer::setLoading()
{
    ImageAssetContainer::setLoading();
    wasLoading_ = true;
}

void AnimatedImageAssetContainer::showLoaded()
{
    if (image()) { // the previous image may still be animating
        animationClock.removeTweens(image());
        image()->setScale(1);
        image()->setAlpha(1);
    }
    ImageAssetContainer::showLoaded();
    if (!image())
        return;
    image()->centerPivot();
    image()->setPosition(image()->width() / 2, image()->height() / 2);
    if (!wasLoading_ && !forceAnimationOnSet)
        return;
    image()->setScale(0.8);
    image()->setAlpha(0);
    animationClock.tween(image(), 0.5, Ease::outBack).to(SCALE, 1).to(ALPHA, 1);
}
