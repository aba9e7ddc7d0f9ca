#include "game/features/tournament/tournamentViews.h"

#include "game/Constants.h"
#include "game/core/LayoutHelper.h"
#include "game/models/Player.h"
#include "runtime/display/Quad.h"

namespace tournamentViews {

const LeagueStyle& leagueStyle(std::string_view league)
{
    using Style = XTextFieldStyle;
    constexpr Color GOLD = 0xf7eb11, SILVER = 0xb4ebff, BRONZE = 0xf5a854;
    static constexpr LeagueStyle other{"", "", &Style::LeaderboardRankStandard, WHITE, false};
    static constexpr LeagueStyle styles[]{
        {"1st", "dialogs/leaderboard/place_1", &Style::LeaderboardRankFirst, GOLD, true},
        {"2nd", "dialogs/leaderboard/place_2", &Style::LeaderboardRankSecond, SILVER, true},
        {"3rd", "dialogs/leaderboard/place_3", &Style::LeaderboardRankThird, BRONZE, true},
        {"gold", "dialogs/leaderboard/gold_league", &Style::LeaderboardRankStandard, GOLD, false},
        {"silver", "dialogs/leaderboard/silver_league", &Style::LeaderboardRankStandard, SILVER, false},
        {"bronze", "dialogs/leaderboard/bronze_league", &Style::LeaderboardRankStandard, BRONZE, false},
    };
    const auto* found = std::ranges::find(styles, league, &LeagueStyle::name);
    return found != std::end(styles) ? *found : other;
}

void addMarker(View* parent, const LeagueStyle& league, Point center)
{
    const double shift = league.isPlace ? -2 : 0;
    if (!league.marker.empty())
        addIcon(parent, league.marker, {center.x + shift, center.y + shift}, 0.88);
}

bool revealsBots()
{
    return Constants::isDevBuild() || (Player::current() && Player::current()->isAdmin());
}

void addBand(View* parent, const Rect& area)
{
    Quad* band = parent->addChild(make<Quad>(area.width * pxScale(), area.height * pxScale(), WHITE));
    band->setAlpha(0.1);
    place(band, {area.x, area.y});
}

Window windowOf(const Image* background)
{
    return {background->y() / pxScale(), background->height() / pxScale()};
}

}
