/*
 * Fills a profile panel with four rows of text and a line of three medals. All values are read
 * from the current player once, when the panel is initialized, so later changes to the player do
 * not reach the views. The final layout is set first, and the entrance animations then start from
 * it: rows slide in from the left one after another, and medals pop in slightly later. Without a
 * current player, only the base panel is set up.
 */
#include "game/features/profile/StatsBlock.h"

#include "game/Constants.h"
#include "game/core/LayoutHelper.h"
#include "game/features/profile/appear.h"
#include "game/models/Player.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/widgets/TooltipTrigger.h"
#include "runtime/controls/LayoutGroup.h"
#include "runtime/display/Quad.h"

namespace {

constexpr double FIRST_ROW_Y = 71, ROW_PITCH = 41, ROW_X = 21, VALUE_GAP = 13, SLIDE_DISTANCE = 50;
constexpr double MEDALS_Y = 242;
constexpr Color VALUE_COLOR = 0xfff000;

/// Can exceed 100%, because a round can have several bingos.
std::string winPercentage(const Player& player)
{
    // A player without games gets a dash, which also avoids dividing by zero.
    if (player.gamesCount() == 0)
        return "-";
    // The factor 100.0 makes the whole calculation floating point: 7 bingos in 3 games give
    // 233.33, shown as "233%".
    return std::to_string(std::lround(100.0 * player.bingosCount() / player.gamesCount())) + "%";
}

}

void StatsBlock::initialize()
{
    ProfilePanel::initialize();
    const Player* player = Player::current();
    if (!player)
        return;
    addRow(0, "PLAYED GAMES:", std::to_string(player->gamesCount()));
    addRow(1, "COLLECTED BINGOS:", std::to_string(player->bingosCount()));
    addRow(2, "WIN PERCENTAGE:", winPercentage(*player));
    // A negative count is shown as 0.
    addRow(3, "CHESTS OPENED:", std::to_string(std::max(player->chestsOpened(), 0)));
    addMedals();
    bumpTitle();
}

void StatsBlock::addRow(int index, const char* title, const std::string& value)
{
    const double px = pxScale();
    const auto label = addChild(UIConstructor::line(title, 28));
    const auto number = addChild(
        make<XTextField>(0, 0, XTextFieldStyle::getChateaudeGarage(28, VALUE_COLOR, HAlign::left), value));
    label->setX(ROW_X * px);
    // The value starts right after its own title, so values do not line up in a column. The
    // label's width must be known by now.
    number->setX(label->x() + label->width() + VALUE_GAP * px);
    for (View* part : {static_cast<View*>(label), static_cast<View*>(number)}) {
        part->setY((FIRST_ROW_Y + ROW_PITCH * index) * px);
        // Comes after the positioning, because slideIn() takes the current x as its destination.
        // Row 2 lies at 71 + 41 * 2 = 153 design pixels and starts after 0.6 + 0.05 * 2 = 0.7
        // seconds.
        slideIn(part, SLIDE_DISTANCE * px, 0.6 + 0.05 * index);
    }
}

void StatsBlock::addMedals()
{
    // Needs a current player. initialize() returns before calling this if there is none.
    const Player& player = *Player::current();
    const auto medals = addChild(make<LayoutGroup>(make<Layout>(Layout::Direction::right)));
    medals->layout()->setGap(40 * pxScale());
    medals->layout()->setAlign(HAlign::center, VAlign::top);
    // The group is as wide as the panel, so that its centre alignment centres the medals in the
    // panel.
    medals->setWidth(ownWidth());
    medals->setY(MEDALS_Y * pxScale());
    medals->addChild(makeMedal(
        "dialogs/profile/gold_medal", player.tournamentFirstPlaces(), Constants::GOLD_BADGE_TOOLTIP, 0.6));
    medals->addChild(makeMedal("dialogs/profile/silver_medal", player.tournamentSecondPlaces(),
        Constants::SILVER_BADGE_TOOLTIP, 0.7));
    medals->addChild(makeMedal("dialogs/profile/bronze_medal", player.tournamentThirdPlaces(),
        Constants::BRONZE_BADGE_TOOLTIP, 0.8));
}

Ref<View> StatsBlock::makeMedal(const char* texture, std::uint32_t count, const char* tooltip, double delay)
{
    const double px = pxScale();
    auto badge = make<View>();
    const auto medal = badge->addChild(UIConstructor::icon(texture, 0.55));
    const auto number = badge->addChild(make<XTextField>(
        0, 0, XTextFieldStyle::getChateaudeGarage(36, WHITE, HAlign::left), std::to_string(count)));
    number->setPosition(70 * px, 12 * px);
    // An invisible spacer gives the badge its final width.
    badge->addChild(make<Quad>(number->x() + number->width(), 1))->setAlpha(0);
    badge->addChild(make<TooltipTrigger>(number->x() + number->width(), medal->height(), tooltip));

    // Scaling works around the pivot, so centred pivots let popIn() grow the medal and the number
    // from their middles.
    medal->alignPivotAndMove(HAlign::center, VAlign::center);
    number->alignPivotAndMove(HAlign::center, VAlign::center);
    popIn(medal, delay);
    // The number follows its medal by 0.1 seconds. Gold's number therefore starts at 0.7, together
    // with the silver medal.
    popIn(number, delay + 0.1);
    return badge;
}
