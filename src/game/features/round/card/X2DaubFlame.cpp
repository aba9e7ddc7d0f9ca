#include "game/features/round/card/X2DaubFlame.h"

#include "game/GameManager.h"
#include "game/assets/AnimationContainer.h"
#include "game/core/LayoutHelper.h"
#include "game/models/skinning/SkinningCardData.h"
#include "game/models/skinning/SkinningData.h"
#include "runtime/core/angle.h"

namespace {

constexpr double TITLE_SCALE = 0.722;

Texture titleTexture()
{
    return gameManager()->skinningData()->cardSkinX2()->getTexture("title");
}

}

X2DaubFlame::X2DaubFlame()
    : flame_(addChild(make<AnimationContainer>(MovieClipAsset::PackBase(), true)))
    , title_(addChild(make<Image>(titleTexture())))
{
    setTouchable(false);
    flame_->playTimeline("2xflame", true, true);
    flame_->setPivot(82 * pxScale(), 82 * pxScale());
    flame_->setScale(0.73);
    flame_->setRotation(radians(50));
    animationClock.tween(flame_, 0.07, Ease::out)
        .to(SCALE, 1.53)
        .then(0.3, Ease::inOut)
        .to(SCALE, 1)
        .to(ROTATION, 0);

    title_->centerPivot();
    title_->setScale(TITLE_SCALE);
    title_->setAlpha(0);
    animationClock.tween(title_, 0.07, Ease::out)
        .to(SCALE, 0.9)
        .to(ROTATION, radians(5))
        .after(0.1)
        .onStart({title_, [title = title_.get()] { title->setAlpha(1); }})
        .then(0.14, Ease::inOut)
        .to(SCALE, TITLE_SCALE)
        .to(ROTATION, 0);
}

void X2DaubFlame::setAnimationScale(double scale)
{
    if (!animationClock.hasTweens(flame_))
        flame_->setScale(scale);
}

void X2DaubFlame::refreshSkinTextures()
{
    animationClock.removeTweens(title_);
    title_->setTexture(titleTexture());
    title_->readjustSize();
    title_->centerPivot();
    title_->setScale(TITLE_SCALE);
    title_->setRotation(0);
    title_->setAlpha(1);
}
