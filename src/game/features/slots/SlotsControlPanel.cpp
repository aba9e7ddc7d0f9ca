/*
 * Builds the panel from stretched textures, with a dark recess behind each button and the bet
 * display between them. Sizes are given in design pixels and multiplied by pxScale(). The three
 * text methods switch the display between the bet and FREE!, and the icon is hidden along with the
 * bet.
 */
#include "game/features/slots/SlotsControlPanel.h"

#include "game/features/slots/slotsLayout.h"
#include "game/ui/ResizeUtils.h"
#include "runtime/display/Scale9Image.h"

namespace {

constexpr double WELL_Y = 21, WELL_HEIGHT = 78; // the dark recesses behind the buttons
constexpr Rect DISPLAY{115, 20, 263, 80};
constexpr double BET_TEXT_SIZE = 62;
constexpr const char* FREE_TEXT = "FREE!";

Ref<Image> stretched(std::string_view texture, const Rect& grid, const Rect& area)
{
    auto image = make<Scale9Image>(slots::texture(texture), ResizeUtils::scaleRect(grid));
    place(image, {area.x, area.y});
    image->setWidth(area.width * pxScale());
    image->setHeight(area.height * pxScale());
    return image;
}

}

SlotsControlPanel::SlotsControlPanel()
    : betButton_(
          make<SlotsButton>("slots/button_green", "BET", XTextFieldStyle::getButton(32), Point{0.92, 0.92}))
    , spinButton_(make<SlotsButton>("slots/button_red", "SPIN",
          XTextFieldStyle::getButton(59).setStroke(1, 0x7e070f), Point{0.96, 0.92}))
    , betDisplay_(make<BetDisplay>(DISPLAY.width * pxScale(), DISPLAY.height * pxScale()))
{
    constexpr Rect panel = slots::CONTROL_PANEL;
    addChild(stretched("slots/bottom_panel_bg", {59, 0, 2, 0}, {0, 0, panel.width, panel.height}));
    addButton(betButton_, 18, 87);
    place(addChild(betDisplay_), {DISPLAY.x, DISPLAY.y});
    addButton(spinButton_, 388, 262);
    // Moving the pivot to the bottom centre and placing that point there keeps the top left corner
    // at panel.x, panel.y.
    setPivot(panel.width / 2 * pxScale(), panel.height * pxScale());
    place(this, {panel.x + panel.width / 2, panel.y + panel.height});
}

void SlotsControlPanel::addButton(SlotsButton* button, double x, double width)
{
    addChild(stretched("slots/black_square_bg", {43, 0, 1, 0}, {x, WELL_Y, width, WELL_HEIGHT}));
    button->addPressedShadow();
    // The button's pivot is its centre, so it goes to the middle of the recess: for BET 18 + 87 /
    // 2 = 61.5 and 21 + 78 / 2 = 60.
    place(addChild(Ref(button)), {x + width / 2, WELL_Y + WELL_HEIGHT / 2});
}

void SlotsControlPanel::setButtonsEnabled(bool enabled)
{
    betButton_->setEnabled(enabled);
    spinButton_->setEnabled(enabled);
}

void SlotsControlPanel::showBet(std::int32_t bet)
{
    betDisplay_->showIcon(true);
    betDisplay_->drawText(std::to_string(bet), WHITE, BET_TEXT_SIZE * pxScale());
}

void SlotsControlPanel::showFree()
{
    betDisplay_->showIcon(false);
    betDisplay_->drawText(FREE_TEXT, WHITE, BET_TEXT_SIZE * pxScale());
}

void SlotsControlPanel::restoreBet(std::int32_t bet)
{
    // The text itself tells whether FREE! is shown, so showFree must use the same constant.
    if (betDisplay_->text() != FREE_TEXT)
        return;
    betDisplay_->showIcon(true);
    betDisplay_->tweenText(std::to_string(bet), WHITE, BET_TEXT_SIZE * pxScale(), 0.2);
}
