#include "game/features/tournament/LeaderboardItemRenderer.h"

#include "game/core/LayoutHelper.h"
#include "game/features/tournament/tournamentViews.h"
#include "game/models/LiveEventLeaderboardPosition.h"
#include "game/ui/widgets/LeaderboardAvatar.h"
#include "game/ui/widgets/MultiCharsLabel.h"
#include "runtime/core/numbers.h"
#include "runtime/display/Quad.h"

namespace leaderboardDialogClasses {

using namespace tournamentViews;
using Position = LiveEventLeaderboardPosition;

namespace {

    constexpr double MIDDLE = 39; // the cell's vertical centre, not counting its bottom edge
    constexpr Point AVATAR{152, 3};
    constexpr double AVATAR_FRAME = 3;
    constexpr int NAME_SIZE = 32; // the display font's lower case is hard to read at the style's own size

}

LeaderboardItemRenderer::LeaderboardItemRenderer()
{
    setSize(ITEM_WIDTH * pxScale(), ITEM_HEIGHT * pxScale());
}

LeaderboardItemRenderer::~LeaderboardItemRenderer() = default;

void LeaderboardItemRenderer::initialize()
{
    addPanel(this, "dialogs/leaderboard/cell", {0, 0, ITEM_WIDTH, ITEM_HEIGHT}, {30, 30, 678, 21});
    rankMarker_ = addChild(make<View>());
    rank_ = addLabel(this, XTextFieldStyle::LeaderboardRankStandard, {72, 4, 74, 70});

    View* frame = addChild(make<Quad>((AVATAR_WIDTH + 2 * AVATAR_FRAME) * pxScale(),
        (AVATAR_HEIGHT + 2 * AVATAR_FRAME) * pxScale(), WHITE));
    place(frame, {AVATAR.x - AVATAR_FRAME, AVATAR.y - AVATAR_FRAME});
    avatar_ = addChild(make<LeaderboardAvatar>(AVATAR_WIDTH));
    place(avatar_, AVATAR);
    addIcon(this, "dialogs/leaderboard/xp_small", {264, MIDDLE - 1}, 1.15);
    level_ = addLabel(this, XTextFieldStyle::LeaderboardXp, {244, MIDDLE - 16, 40, 36});

    name_ = make<MultiCharsLabel>(XTextFieldStyle::LeaderboardsPlayerName, 250 * pxScale(), 60 * pxScale());
    place(addChild(Ref(name_->textField())), {302, MIDDLE - 30});
    addIcon(this, "dialogs/leaderboard/point_small", {580, MIDDLE});
    score_ = addLabel(
        this, XTextFieldStyle::getChateaudeGarage(28, 0x5e5e5e, HAlign::left), {608, MIDDLE - 25, 118, 50});
    playerMarker_ = addIcon(this, "dialogs/leaderboard/player_marker", {-13, MIDDLE});
}

void LeaderboardItemRenderer::setData(Ref<Object> data)
{
    if (data == this->data())
        return;
    const Listener<void> onChange{this, &LeaderboardItemRenderer::commitData};
    if (auto* position = dataAs<Position>())
        position->removeEventListener(Position::CHANGE, onChange);
    ListItemRenderer::setData(std::move(data));
    if (auto* position = dataAs<Position>())
        position->addEventListener(Position::CHANGE, onChange);
}

void LeaderboardItemRenderer::dispose()
{
    setData(nullptr);
    ListItemRenderer::dispose();
}

void LeaderboardItemRenderer::draw()
{
    if (isInvalid(DATA))
        commitData();
}

void LeaderboardItemRenderer::commitData()
{
    const auto* position = dataAs<Position>();
    if (!position || !initialized())
        return;
    avatar_->show(*position, index());
    name_->setText(position->fullUserName());
    XTextFieldStyle nameStyle = position->isBot() && revealsBots() ? XTextFieldStyle::LeaderboardsBotName
                                                                   : XTextFieldStyle::LeaderboardsPlayerName;
    nameStyle.fontSize = NAME_SIZE;
    name_->setStyle(nameStyle, true);
    level_->setText(std::to_string(position->xpLevel()));

    const LeagueStyle& league = leagueStyle(position->league());
    rankMarker_->removeChildren();
    addMarker(rankMarker_, league, {43, MIDDLE});
    rank_->setTextStyle(*league.rankStyle);
    rank_->setText(std::to_string(position->rank()));
    score_->setText(numberText(position->score()));
    playerMarker_->setVisible(position->ownPosition());
}

}
