#include "game/features/tournament/LeagueRewards.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/addViews.h"

LeagueRewards::LeagueRewards()
{
    addReward(true, "??");
    addReward(false, "??");
}

void LeagueRewards::setRewardList(const RewardList* rewardList)
{
    if (std::exchange(rewardList_, rewardList) == rewardList)
        return;
    removeChildren();
    rowWidth_ = 0;
    for (const auto& reward : shownRewards(*rewardList))
        addReward(reward.type() == protocol::CASH, std::to_string(reward.quantity()));
}

LeagueRewards::RewardList LeagueRewards::shownRewards(const RewardList& rewards)
{
    RewardList shown;
    for (const auto type : {protocol::CASH, protocol::POWERUP}) {
        const auto last = std::find_if(
            rewards.rbegin(), rewards.rend(), [type](const auto& reward) { return reward.type() == type; });
        if (last != rewards.rend())
            shown.push_back(*last);
    }
    return shown;
}

void LeagueRewards::addReward(bool isCash, std::string text)
{
    constexpr double ICON_WIDTH = 42, GAP = 10;
    const double left = rowWidth_ > 0 ? rowWidth_ + GAP : 0;
    addIcon(this, isCash ? "dialogs/leaderboard/cash_small" : "dialogs/leaderboard/energy_small",
        {left + ICON_WIDTH / 2, 0}, 0.85);
    XTextField* quantity =
        addChild(make<XTextField>(0, 0, XTextFieldStyle::getChateaudeGarage(26), std::move(text)));
    quantity->alignPivot(HAlign::left, VAlign::center);
    place(quantity, {left + ICON_WIDTH, 0});
    rowWidth_ = left + ICON_WIDTH + quantity->width() / pxScale();
    setPivotX(rowWidth_ / 2 * pxScale());
}
