#include "game/features/store/StoreCat.h"

#include "game/assets/AnimationContainer.h"
#include "game/core/LayoutHelper.h"
#include "game/core/Settings.h"
#include "game/ui/designPixels.h"
#include "runtime/core/Clock.h"

StoreCat::StoreCat() : standard_(addChild(make<AnimationContainer>(MovieClipAsset::PackBase())))
{
    const double px = pxScale();
    setTouchable(false);
    standard_->setPivot(140 * px, 340 * px);
    place(standard_, 160, 360);
    standard_->playTimeline("cat_idle", true, true, 60);

    const Settings* settings = Settings::instance();
    MovieClipAsset* customAsset = settings->customStoreCatAsset();
    if (!customAsset || !customAsset->loaded())
        return;
    custom_ = addChild(make<AnimationContainer>(customAsset, true, true));
    custom_->setPivot(settings->storeCatPivot().x * px, settings->storeCatPivot().y * px);
    place(custom_, settings->storeCatShift().x, settings->storeCatShift().y);
    if (GAFClipWrapper* clip = custom_->currentClip())
        clip->setFramesPerSecond(settings->storeCatFps());
    custom_->play();
    showStandard(false);
}

void StoreCat::playReaction(const std::string& timeline)
{
    showStandard(true);
    standard_->playTimeline(timeline, true, false, -1, 3);
    standard_->addEventListener(COMPLETE, {this, &StoreCat::onReactionComplete});
}

void StoreCat::onReactionComplete()
{
    standard_->removeEventListener(COMPLETE, {this, &StoreCat::onReactionComplete});
    showStandard(!custom_);
    standard_->playTimeline("cat_idle", false, true);
}

void StoreCat::showStandard(bool standard)
{
    standard_->setVisible(standard);
    if (custom_)
        custom_->setVisible(!standard);
}

void StoreCat::animateAppearance()
{
    for (const Ref<View>& cat : children()) {
        const double y = cat->y();
        cat->setY(-500 * pxScale());
        cat->setAlpha(0);
        cat->setScaleY(2);
        animationClock.tween(cat, 0.1).to(ALPHA, 1);
        auto& fall = animationClock.tween(cat, 0.3).to(Y, y).after(0.2);
        auto& squash = fall.then(0.1).to(SCALE_X, 1.4).to(SCALE_Y, 0.6);
        auto& stretch = squash.then(0.3, Ease::inOut).to(SCALE_X, 0.8).to(SCALE_Y, 1.2);
        stretch.then(0.2, Ease::outBack).to(SCALE_X, 1).to(SCALE_Y, 1);
    }
}

void StoreCat::animateExit()
{
    for (const Ref<View>& cat : children()) {
        animationClock.removeTweens(cat);
        animationClock.tween(cat, 0.2).to(ALPHA, 0).after(0.2);
        auto& squash = animationClock.tween(cat, 0.15, Ease::out).to(SCALE_X, 1.2).to(SCALE_Y, 0.6);
        squash.then(0.15, Ease::in).to(SCALE_X, 0.9).to(SCALE_Y, 1.6);
    }
}
