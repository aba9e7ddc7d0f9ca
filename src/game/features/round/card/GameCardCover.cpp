#include "game/features/round/card/GameCardCover.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double SHADE_SCALE = 2;
constexpr double SHADE_STRETCH_ON_TABLET = 1.148; // an extra horizontal factor
constexpr double BINGO_SCALE_ON_TABLET = 1.146;
constexpr Point BINGO_POSITION{3, -12.85}; // design pixels (720p)

Ref<Image> hiddenImage(std::string_view texture)
{
    auto image = make<Image>(commonTexture(texture));
    image->centerPivot();
    image->setVisible(false);
    return image;
}

}

GameCardCover::GameCardCover()
    : shade_(addChild(hiddenImage("card/card_fade"))), bingo_(addChild(hiddenImage("card/bingo/bingo")))
{
    setTouchable(false);
}

void GameCardCover::fit(bool largeScreen)
{
    shade_->setScaleX(largeScreen ? SHADE_SCALE * SHADE_STRETCH_ON_TABLET : SHADE_SCALE);
    shade_->setScaleY(SHADE_SCALE);
    bingoScale_ = largeScreen ? BINGO_SCALE_ON_TABLET : 1;
    bingo_->setScale(bingoScale_);
    bingo_->setPosition(
        BINGO_POSITION.x * bingoScale_ * pxScale(), BINGO_POSITION.y * bingoScale_ * pxScale());
}

void GameCardCover::darken(double time)
{
    animationClock.removeTweens(shade_);
    shade_->setVisible(true);
    shade_->setAlpha(0);
    animationClock.tween(shade_, time).to(ALPHA, 1);
}

void GameCardCover::clear()
{
    animationClock.tween(shade_, 0.2).to(ALPHA, 0).onComplete({this, [this] { shade_->setVisible(false); }});
}

void GameCardCover::blink(double delay, double time)
{
    animationClock.tween(shade_, time / 2).to(ALPHA, 0).after(delay).then(time / 2).to(ALPHA, 1);
}

void GameCardCover::stampBingo()
{
    bingo_->setVisible(true);
    animationClock.tween(bingo_, 0.08, Ease::out)
        .to(SCALE_X, 1.12 * bingoScale_)
        .to(SCALE_Y, 0.88 * bingoScale_)
        .then(0.09, Ease::inOut)
        .to(SCALE_X, 0.94 * bingoScale_)
        .to(SCALE_Y, 1.06 * bingoScale_)
        .then(0.2, Ease::outBack)
        .to(SCALE_X, bingoScale_)
        .to(SCALE_Y, bingoScale_);
}
