#include "game/features/tournament/RewardsInfo.h"

#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/features/tournament/LeagueRewards.h"
#include "game/features/tournament/tournamentViews.h"
#include "game/models/tournament/TournamentData.h"

using namespace tournamentViews;

namespace {

constexpr double MIDDLE = RewardItemRenderer::ITEM_HEIGHT / 2;

/// Returns the x at which the next word starts.
double addWord(View* row, std::string text, Color color, double x)
{
    XTextField* word =
        row->addChild(make<XTextField>(0, 0, XTextFieldStyle::getWalrus(30, color), std::move(text)));
    word->alignPivot(HAlign::left, VAlign::center);
    place(word, {x, MIDDLE});
    return x + word->width() / pxScale() + 6;
}

}

RewardItemRenderer::RewardItemRenderer(const LeagueData& league)
{
    addPanel(this, "dialogs/leaderboard/reward_cell_background", {0, 0, ITEM_WIDTH, ITEM_HEIGHT},
        {30, 30, 698, 7});
    const LeagueStyle& style = leagueStyle(league.name);
    addMarker(this, style, {48, MIDDLE});

    constexpr double NAME_X = 92;
    const std::string name = StringUtils::upperCase(league.name);
    if (style.isPlace)
        addWord(this, "PLACE", WHITE, addWord(this, name, style.color, NAME_X));
    else
        addWord(this, name, style.color, addWord(this, "LEAGUE:", WHITE, NAME_X));

    double x = 450;
    for (const auto& reward : LeagueRewards::shownRewards(league.rewards)) {
        addIcon(this, reward.type() == protocol::CASH ? "bars/cash" : "bars/energy", {x, MIDDLE}, 0.8);
        addLabel(this, XTextFieldStyle::getChateaudeGarage(30, WHITE, HAlign::left),
            {x + 34, 0, 100, ITEM_HEIGHT}, std::to_string(reward.quantity()));
        x += 170;
    }
}

RewardsInfo::RewardsInfo()
{
    constexpr double TITLE_HEIGHT = 72, ROW_PITCH = 78;
    addLabel(this, XTextFieldStyle::getWalrus(40), {0, 0, RewardItemRenderer::ITEM_WIDTH, TITLE_HEIGHT},
        "REWARDS");
    double y = TITLE_HEIGHT;
    for (const char* name : {"1st", "2nd", "3rd", "gold", "silver", "bronze"}) {
        place(addChild(make<RewardItemRenderer>(gameManager()->tournamentData()->getLeagueByName(name))),
            {0, y});
        y += ROW_PITCH;
    }
}
