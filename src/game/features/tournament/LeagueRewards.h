// The strip that shows the reward of the player's league.
#pragma once
#include "runtime/display/View.h"

/// The items are centred on the view's origin.
class LeagueRewards : public View {
public:
    using RewardList = std::vector<protocol::CommodityItemMessage>;

    /// Shows "??" until a list is set.
    LeagueRewards();

    /// The list must outlive the strip. Setting the same list again does nothing.
    void setRewardList(const RewardList* rewardList);

    /// Returns the items that the strip shows: the last cash item and the last power-up item in `rewards`. Either may
    /// be missing.
    static RewardList shownRewards(const RewardList& rewards);

private:
    void addReward(bool isCash, std::string text);

    const RewardList* rewardList_ = nullptr;
    double rowWidth_ = 0; // design pixels
};
