#include "game/features/round/hud/BingoAnimationItem.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"

namespace {

Texture letterTexture(const std::string& name)
{
    return commonTexture("card/bingo/" + name);
}

}

BingoAnimationItem::BingoAnimationItem(const Parameters& parameters)
    : Image(letterTexture(parameters.letter))
    , restPosition{std::trunc(parameters.position.x * pxScale()),
          std::trunc(parameters.position.y * pxScale())}
    , parameters_(parameters)
    , backImage_(make<Image>(letterTexture(std::string("_") + parameters.letter)))
{
    centerPivot();
    backImage_->centerPivot();
    setTouchable(false);
    backImage_->setTouchable(false);
    setRotation(parameters.initAngle);
    setScale(0);
}

void BingoAnimationItem::remove()
{
    backImage_->destroy();
    destroy();
}

void BingoAnimationItem::setX(double x)
{
    Image::setX(x);
    backImage_->setX(x);
}

void BingoAnimationItem::setY(double y)
{
    Image::setY(y);
    backImage_->setY(y);
}

void BingoAnimationItem::setScaleX(double scale)
{
    Image::setScaleX(scale);
    backImage_->setScaleX(scale);
}

void BingoAnimationItem::setScaleY(double scale)
{
    Image::setScaleY(scale);
    backImage_->setScaleY(scale);
}

void BingoAnimationItem::setRotation(double radians)
{
    Image::setRotation(radians);
    backImage_->setRotation(radians);
}
