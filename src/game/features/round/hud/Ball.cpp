#include "game/features/round/hud/Ball.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Clock.h"

namespace {

constexpr std::array TEXTURE_NAMES{"balls/b", "balls/i", "balls/n", "balls/g", "balls/o"};
constexpr std::uint32_t NUMBERS_OF_A_LETTER = 15;

// Design pixels (720p). The ball's white spot is slightly off centre.
constexpr double LABEL_WIDTH = 100, LABEL_HEIGHT = 80;
constexpr double LABEL_SHIFT_X = -6, LABEL_SHIFT_Y = 5;

}

Ball::Ball(std::uint32_t number)
    : number_(number)
    , ballImage_(make<Image>(
          commonTexture(TEXTURE_NAMES[(number - 1) / NUMBERS_OF_A_LETTER % TEXTURE_NAMES.size()])))
    , label_(make<XTextField>(LABEL_WIDTH * pxScale(), LABEL_HEIGHT * pxScale(),
          XTextFieldStyle::BallTextFieldStyle, std::to_string(number)))
{
    ballImage_->centerPivot();
    label_->setPivot(label_->width() / 2, label_->height() / 2);
    place();
}

Ball::~Ball() = default;

void Ball::show(View* balls, View* labels)
{
    balls->addChild(ballImage_);
    labels->addChild(label_);
}

void Ball::removeChildren()
{
    ballImage_->removeFromParent();
    label_->removeFromParent();
}

void Ball::labelAlphaTween()
{
    label_->setAlpha(0);
    animationClock.tween(label_, 0.15, Ease::in).to(ALPHA, 1).after(0.15);
}

void Ball::setX(double x)
{
    setPosition(x, y_);
}

void Ball::setY(double y)
{
    setPosition(x_, y);
}

void Ball::setPosition(double x, double y)
{
    x_ = x;
    y_ = y;
    place();
}

void Ball::setScaleX(double scale)
{
    ballImage_->setScaleX(scale);
    label_->setScaleX(scale);
    place();
}

void Ball::setScaleY(double scale)
{
    ballImage_->setScaleY(scale);
    label_->setScaleY(scale);
    place();
}

void Ball::setScale(double scale)
{
    setScaleX(scale);
    setScaleY(scale);
}

void Ball::setAlpha(double alpha)
{
    ballImage_->setAlpha(alpha);
    label_->setAlpha(alpha);
}

void Ball::place()
{
    const Point middle{x_ + ballImage_->pivotX(), y_ + ballImage_->pivotY()};
    ballImage_->setPosition(middle.x, middle.y);
    label_->setPosition(middle.x + LABEL_SHIFT_X * pxScale() * label_->scaleX(),
        middle.y + LABEL_SHIFT_Y * pxScale() * label_->scaleY());
}
