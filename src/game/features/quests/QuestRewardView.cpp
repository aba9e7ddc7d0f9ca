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
    rewardBackground_ = addChild(questCard::plate("quests/shadowed_bg", 252, 240));
    rewardBackgroundDashContour_ =
        addChild(make<Scale9Image>(AtlasAsset::CommonAtlas()->getTexture("dialogs/inventory/dot_square"),
            ResizeUtils::getScaledRect(13, 14, 61, 59)));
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
    rewardTitle_ = addChild(label(206, 40, outlined(28), "REWARD"));
    rewardTitle_->setY(px(-83));

    auto countStyle = outlined(40).setShadow(2, INK);
    countStyle.hAlign = HAlign::right;
    rewardCountLabel_ = label(200, 54, countStyle, "X" + std::to_string(reward.quantity));
    rewardCountLabel_->setPosition(px(4), px(72));
    if (const Ref<View> image = ItemViewHelper::getQuestRewardView(&reward, rewardCountLabel_)) {
        // The image has its own scale and offset, so it is animated through a holder.
        rewardView_ = addChild(make<View>());
        rewardView_->addChild(image);
        rewardView_->setY(px(8));
        rewardView_->setTouchable(false);
    }
    addChild(rewardCountLabel_);
}

void QuestRewardView::addPlaceholder()
{
    rewardView_ = addChild(image("controls/chest/no_slot_sign"));
    rewardView_->setScale(1.17);
    rewardView_->setY(px(-42));
    rewardCountLabel_ = addChild(
        label(206, 80, XTextFieldStyle::getWalrus(28, EMPTY_TEXT_COLOR), Constants::COME_BACK_TOMORROW));
    rewardCountLabel_->setY(px(54));
}

void QuestRewardView::setColor(Color color)
{
    rewardBackgroundDashContour_->setTint(color);
    if (!rewardTitle_)
        return;
    // On the pale plate, light colours need an outline to be readable, and dark ones are clearer without.
    const bool light = (color >> 8 & 0xFF) > 0xC0;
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
    Image* debris = addChild(image("quests/clock_trash"));
    debris->setPivotY(0);
    debris->setY(px(CLOCK_BOTTOM - 14));
    debris->setScale(0);
    animationClock.tween(debris, 0.16, Ease::outBack).to(SCALE, 1).after(delay);

    for (const bool left : {true, false}) {
        Image* half = addChild(image(left ? "quests/clock_cleaved_left" : "quests/clock_cleaved_right"));
        half->alignPivot(left ? HAlign::right : HAlign::left, VAlign::bottom);
        half->setY(px(CLOCK_BOTTOM));
        half->setRotation(radians(left ? 25 : -25));
        half->setScale(0.8);
        half->setAlpha(0);
        // Alpha is clamped to 1, so the halves are opaque early in the tween.
        animationClock.tween(half, 0.96, Ease::outElastic)
            .to(ROTATION, 0)
            .to(SCALE, 1)
            .to(ALPHA, 10)
            .after(delay);
    }
}
