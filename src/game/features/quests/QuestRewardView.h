// The plate on a quest card that shows the reward, a broken clock if the quest has expired, or a placeholder
// if there is no quest.
#pragma once
#include "runtime/display/Scale9Image.h"

class CommodityItem;
class XTextField;

class QuestRewardView : public View {
public:
    /// If `reward` is null, the placeholder is shown.
    QuestRewardView(const CommodityItem* reward, Color color);

    /// Tints the plate's dashed outline and its title, "REWARD".
    void setColor(Color color);
    /// Replaces the reward with a broken clock after `delay` seconds.
    void tweenShowTimesUp(double delay);

    /// Returns the background image of the plate.
    Image* plate() const { return rewardBackground_; }

private:
    void addReward(const CommodityItem& reward);
    void addPlaceholder();
    void addBrokenClock(double delay);

    Ref<Image> rewardBackground_;
    Ref<Scale9Image> rewardBackgroundDashContour_;
    Ref<XTextField> rewardTitle_, rewardCountLabel_;
    Ref<View> rewardView_;
};
