#include "game/features/quests/QuestRewardView.h"

#include "game/Constants.h"
#include "game/assets/AtlasAsset.h"
#include "game/features/quests/questCardParts.h"
#include "game/features/rewards/ItemViewHelper.h"
#include "game/models/economy/CommodityItem.h"
#include "game/ui/ResizeUtils.h"
#include "runtime/core/Clock.h"

using namespace questCard;

namespace {

constexpr Color TIMES_UP_COLOR = 0xFF0066, EMPTY_TEXT_COLOR = 0x737373;
constexpr double CLOCK_BOTTOM = 72;

}

QuestRewardView::QuestRewardView(const CommodityItem* reward, Color color)
{
    rewardBackground_ = addPlate(this, "quests/shadowed_bg", areaAround({}, 252, 240));
    rewardBackgroundDashContour_ = addChild(make<Scale9Image>(
        commonTexture("dialogs/inventory/dot_square"), ResizeUtils::getScaledRect(13, 14, 61, 59)));
    rewardBackgroundDashContour_->setTiled(true);
    rewardBackgroundDashContour_->setEnsureSeamlessTiling(true);
    rewardBackgroundDashContour_->setWidth(px(232));
    rewardBackgroundDashContour_->setHeight(px(214));
    rewardBackgroundDashContour_->setPosition(px(-116), px(-110));
    rewardBackgroundDashContour_->setTouchable(false);
    if (reward)
        addReward(*reward);
    else
        addPlaceholder();
    setColor(color);
}

void QuestRewardView::addReward(const CommodityItem& reward)
{
    rewardTitle_ = addLabel(this, outlined(28), areaAround({0, -83}, 206, 40), "REWARD");

    auto countStyle = outlined(40).setShadow(2, INK);
    countStyle.hAlign = HAlign::right;
    rewardCountLabel_ =
        addLabel(this, countStyle, areaAround({4, 72}, 200, 54), "X" + std::to_string(reward.quantity));
    if (const Ref<View> image = ItemViewHelper::getQuestRewardView(&reward, rewardCountLabel_)) {
        // The image has its own scale and offset, so it is animated through a holder.
        rewardView_ = make<View>();
        addChildBelow(rewardView_, rewardCountLabel_);
        rewardView_->addChild(image);
        rewardView_->setY(px(8));
        rewardView_->setTouchable(false);
    }
}

void QuestRewardView::addPlaceholder()
{
    rewardView_ = addIcon(this, "controls/chest/no_slot_sign", {0, -42}, 1.17);
    rewardCountLabel_ = addLabel(this, XTextFieldStyle::getWalrus(28, EMPTY_TEXT_COLOR),
        areaAround({0, 54}, 206, 80), Constants::COME_BACK_TOMORROW);
}

void QuestRewardView::setColor(Color color)
{
    rewardBackgroundDashContour_->setTint(color);
    if (!rewardTitle_)
        return;
    // On the pale plate, light colours need an outline to be readable, and dark ones are clearer without.
    const Color red = color >> 16, green = color >> 8 & 0xFF, blue = color & 0xFF;
    const bool light = 0.3 * red + 0.59 * green + 0.11 * blue > 120;
    rewardTitle_->setTextStyle(light ? outlined(28, color) : XTextFieldStyle::getWalrus(30, color));
}

void QuestRewardView::tweenShowTimesUp(double delay)
{
    animationClock.tween(this, 0.1, Ease::inBack).to(SCALE, 0.7).after(delay).then(0.06).to(SCALE, 1);
    if (rewardTitle_) {
        const auto changeTitle = [this] {
            rewardTitle_->setTextStyle(XTextFieldStyle::getWalrus(30, TIMES_UP_COLOR));
            rewardTitle_->setText("TIME'S UP!");
        };
        animationClock.tween(rewardTitle_, 0.1, Ease::out)
            .to(SCALE_X, 0)
            .to(SCALE_Y, 0.7)
            .after(delay)
            .onComplete({this, changeTitle})
            .then(0.12, Ease::outBack)
            .to(SCALE_X, 1)
            .to(SCALE_Y, 1);
    }
    animationClock.tween(rewardCountLabel_, 0.1, Ease::inBack)
        .to(X, px(-50))
        .to(Y, 0)
        .to(SCALE, 0)
        .after(delay);
    if (rewardView_)
        animationClock.tween(rewardView_, 0.1, Ease::out).to(SCALE, 0).after(delay);
    addBrokenClock(delay + 0.1);
}

void QuestRewardView::addBrokenClock(double delay)
{
    Image* debris = addIcon(this, "quests/clock_trash", {0, CLOCK_BOTTOM - 14}, 0);
    debris->setPivotY(0);
    animationClock.tween(debris, 0.16, Ease::outBack).to(SCALE, 1).after(delay);

    for (const bool left : {true, false}) {
        Image* half = addIcon(
            this, left ? "quests/clock_cleaved_left" : "quests/clock_cleaved_right", {0, CLOCK_BOTTOM}, 0.8);
        half->alignPivot(left ? HAlign::right : HAlign::left, VAlign::bottom);
        half->setRotation(radians(left ? 25 : -25));
        half->setAlpha(0);
        // Alpha is clamped to 1, so the halves are opaque early in the tween.
        animationClock.tween(half, 0.96, Ease::outElastic)
            .to(ROTATION, 0)
            .to(SCALE, 1)
            .to(ALPHA, 10)
            .after(delay);
    }
}
