/*
 * Shows a round's counters in a box that has one arrangement for phones and one for tablets.
 * initialize() stacks the parts and forces the first layout, and later resize() calls act only
 * when the screen class changes. reset(true) remembers the round's id and hooks update() to every
 * frame. ROUND_OVER_EVENT or reset(false) unhooks it. In between, update() picks the tutorial's or
 * the room's numbers and hands them to showNumbers().
 */
#include "game/features/round/hud/InfoDisplay.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/round/GameUI.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/Player.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/room/Room.h"
#include "game/net/ConnectionManager.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/designPixels.h"
#include "runtime/display/Quad.h"

/// Design pixels (720p). Icons are positioned by their centres.
struct InfoDisplay::Arrangement {
    Rect box, separator;
    Point bingosLeft, bingosTitle;
    Point playersIcon, playersCount, cardsIcon, cardsCount;

    // Only declared here and defined below, because a constexpr member of the struct's own type
    // can't be defined while the struct is still incomplete.
    static const Arrangement onPhone, onTablet;
};

// The icons line up with their counters: the players field starts at y 126 and is 38 high, so its
// middle is 126 + 19 = 145, the icon's y. Keep both in step when moving a row.
constexpr InfoDisplay::Arrangement InfoDisplay::Arrangement::onPhone{
    .box = {0, 0, 133, 224},
    .separator = {21.5, 117, 90, 2},
    .bingosLeft = {19.5, 5},
    .bingosTitle = {21.5, 75},
    .playersIcon = {32, 145},
    .playersCount = {55, 126},
    .cardsIcon = {32, 191},
    .cardsCount = {57, 172},
};
// The box is wide instead of tall, so the separator becomes a vertical line, with the bingos on
// its left and the two counts on its right.
constexpr InfoDisplay::Arrangement InfoDisplay::Arrangement::onTablet{
    .box = {0, 0, 232, 135},
    .separator = {115, 21, 2, 92},
    .bingosLeft = {12, 12},
    .bingosTitle = {12, 83},
    .playersIcon = {144, 45},
    .playersCount = {163, 26},
    .cardsIcon = {144, 92},
    .cardsCount = {165, 73},
};

namespace {

constexpr double ICON_SCALE = 0.85;

Ref<XTextField> makeField(
    double width, double height, const XTextFieldStyle& style, const std::string& text = "")
{
    // Width and height come in design pixels and are scaled here. Shrinking to fit keeps longer
    // numbers inside the fixed field.
    auto field = make<XTextField>(width * pxScale(), height * pxScale(), style, text);
    field->setShrinkToFit(true);
    return field;
}

Ref<Image> icon(const char* name)
{
    auto image = make<Image>(commonTexture(name));
    image->centerPivot();
    image->setScale(ICON_SCALE);
    return image;
}

}

InfoDisplay::InfoDisplay(GameUI* gameUI)
    : gameUI_(gameUI)
    , background_(make<Image>(commonTexture("game/blue_alpha_bg")))
    , bingosLeft_(makeField(90, 78, XTextFieldStyle::BingosLeftNumberTextFieldStyleTablet))
    , bingosTitle_(makeField(90, 38, XTextFieldStyle::WalrusWhiteCenter40, "BINGOS"))
    , playersCount_(makeField(68, 38, XTextFieldStyle::WalrusWhiteCenter40))
    , cardsCount_(makeField(64, 38, XTextFieldStyle::WalrusWhiteCenter40))
    , separator_(make<Quad>(1, 1))
    , playersIcon_(icon("game/players_icon"))
    , cardsIcon_(icon("game/cards_icon"))
{
    // The grid keeps the corners undistorted while the same texture is stretched to both the tall
    // and the wide box.
    background_->setScale9Grid(ResizeUtils::getScaledRect(25, 22, 10, 6));
    addEventListener(TOUCH, {this, &InfoDisplay::onTouch});
}

InfoDisplay::~InfoDisplay() = default;

void InfoDisplay::initialize()
{
    // The order is the drawing order, so the background must come first. The list type is spelled
    // out because the elements are of different Ref types.
    for (View* child : std::initializer_list<View*>{background_, bingosLeft_, bingosTitle_, separator_,
             playersIcon_, playersCount_, cardsIcon_, cardsCount_})
        addChild(child);
    resize(true);
}

void InfoDisplay::resize(bool forceResize)
{
    // isTabletLayout_ starts as false, so on a phone this check would skip the very first layout.
    // That is why initialize() passes true.
    if (!forceResize && isTabletLayout_ == layoutHelper()->isLargeScreen())
        return;
    isTabletLayout_ = layoutHelper()->isLargeScreen();
    const Arrangement& arrangement = isTabletLayout_ ? Arrangement::onTablet : Arrangement::onPhone;
    background_->setWidth(arrangement.box.width * pxScale());
    background_->setHeight(arrangement.box.height * pxScale());
    setSizeInternal(background_->width(), background_->height());
    // Sizes are multiplied by pxScale() here, while place() gets the design coordinates as they
    // are.
    separator_->setSize(arrangement.separator.width * pxScale(), arrangement.separator.height * pxScale());
    place(separator_, {arrangement.separator.x, arrangement.separator.y});
    place(bingosLeft_, arrangement.bingosLeft);
    place(bingosTitle_, arrangement.bingosTitle);
    place(playersIcon_, arrangement.playersIcon);
    place(playersCount_, arrangement.playersCount);
    place(cardsIcon_, arrangement.cardsIcon);
    place(cardsCount_, arrangement.cardsCount);
}

void InfoDisplay::reset(bool isStartGame)
{
    if (!isStartGame)
        return stopUpdates();
    storedRoundId_ = Room::current() ? Room::current()->roundID() : "";
    addEventListener(ENTER_FRAME, {this, &InfoDisplay::update});
    Game::addEventListener(ConnectionManager::ROUND_OVER_EVENT, {this, &InfoDisplay::onRoundOver});
    // Fills in the numbers at once instead of leaving the old ones until the next frame.
    update();
}

void InfoDisplay::stopUpdates()
{
    removeEventListener(ENTER_FRAME, {this, &InfoDisplay::update});
    Game::removeEventListener(ConnectionManager::ROUND_OVER_EVENT, {this, &InfoDisplay::onRoundOver});
}

void InfoDisplay::onRoundOver()
{
    // After the frame updates end, one last update() picks up the final numbers, which then stay
    // on display.
    stopUpdates();
    update();
}

void InfoDisplay::update()
{
    const TutorialManager& tutorial = *gameManager()->tutorialManager();
    // The tutorial's numbers go in first. If the checks below pass too, the room's numbers replace
    // them within the same call.
    if (!tutorial.allTutorialLevelsPassed())
        showNumbers(tutorial.tutorLevelBingosLeft(), tutorial.tutorLevelPlayersCount(),
            tutorial.tutorLevelCardsCount());
    const Room* room = Room::current();
    // A room that has moved on to another round no longer matches the stored id, so its numbers
    // don't leak into the tracked round. Leaving early keeps the texts as they are.
    if (!room || !initialized() || room->roundID() != storedRoundId_)
        return;
    if (const Player* player = Player::current(); player && player->isActivePlayer())
        showNumbers(room->bingosLeft(), room->playersCount(), room->roundCardsCount());
}

void InfoDisplay::showNumbers(std::uint32_t bingosLeft, std::uint32_t players, std::uint32_t cards)
{
    bingosLeft_->setText(std::to_string(bingosLeft));
    playersCount_->setText(std::to_string(players));
    cardsCount_->setText(std::to_string(cards));
}

void InfoDisplay::onTouch(Event& event)
{
    // With the debug switch off, taps pass through to other listeners untouched.
    if (!DEBUG_TAKE_ANYTHING_BY_CLICK || !event.data<Touches>().on(this, TouchPhase::began))
        return;
    event.stopImmediatePropagation();
    gameUI_->debugAddPowerUpToCards(Powerup::debugGetRandom());
}
