#include "game/features/store/powerups/PowerupIcon.h"

#include "game/GameManager.h"
#include "game/core/LayoutHelper.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/ui/addViews.h"
#include "game/ui/widgets/TooltipTrigger.h"
#include "runtime/core/Clock.h"

namespace {

constexpr Size COUNT_SIZE{41, 38};
constexpr double COUNTER_Y = PowerupIcon::COUNT_CENTRE.y + COUNT_SIZE.height / 2;

std::string imageKey(std::string_view type)
{
    if (type == Powerup::DOUBLE_DAUB)
        return "double_daub";
    if (type == Powerup::TRIPLE_DAUB)
        return "triple_daub";
    return std::string(PowerupModel::getRarity(type).empty() ? Powerup::CASH : type);
}

}

PowerupIcon::PowerupIcon(std::string_view type, std::string_view countBackgroundTexture)
    : value_(gameManager()->powerupModel()->getPowerupCount(type))
{
    image_ = addIcon(this, "store/powerups/" + imageKey(type), {SIZE / 2, SIZE / 2});
    counter_ = addChild(make<View>());
    place(counter_, COUNT_CENTRE.x, COUNTER_Y);
    addIcon(counter_, countBackgroundTexture, {0, -COUNT_SIZE.height / 2});
    countLabel_ = addLabel(counter_, XTextFieldStyle::getWalrus(24),
        {-COUNT_SIZE.width / 2, -COUNT_SIZE.height, COUNT_SIZE.width, COUNT_SIZE.height},
        std::to_string(value_));
    addChild(make<TooltipTrigger>(SIZE * pxScale(), SIZE * pxScale(), Powerup::getHintForPowerup(type)));
}

PowerupIcon::~PowerupIcon() = default;

void PowerupIcon::addQuantity(std::int32_t quantity)
{
    value_ += quantity;
    countLabel_->setText(std::to_string(value_));
    dispatchEvent(CHANGE);
    animationClock.removeTweens(counter_);
    counter_->setY(COUNTER_Y * pxScale());
    counter_->setScaleX(0.6);
    counter_->setScaleY(1.4);
    animationClock.tween(counter_, 0.4, Ease::outBack).to(SCALE_X, 1).to(SCALE_Y, 1);
}

void PowerupIcon::animateAppearance(double delay)
{
    image_->setScale(0);
    animationClock.tween(image_, 0.1).to(SCALE, 1.4).after(delay).then(0.1).to(SCALE, 1);
    counter_->setScaleY(0);
    auto& jump = animationClock.tween(counter_, 0.15).after(delay + 0.1);
    jump.to(SCALE_X, 0.8).to(SCALE_Y, 2).to(Y, (COUNTER_Y - 10) * pxScale());
    jump.then(0.15, Ease::inCubicOutBack).to(SCALE_X, 1).to(SCALE_Y, 1).to(Y, COUNTER_Y * pxScale());
}
