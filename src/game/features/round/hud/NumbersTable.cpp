/*
 * Lays out called numbers in columns of 15 over a background whose row strip is repeated. Cell
 * positions come from static functions, so they can be computed without a board.
 */
#include "game/features/round/hud/NumbersTable.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/widgets/XTextField.h"

namespace {

constexpr std::uint32_t ROWS = 15;

// Design pixels (720p)
constexpr double GAP_X = 3, GAP_Y = 4;
constexpr double LEFT = 14, TOP = 43;
constexpr double BOTTOM_MARGIN = 15; // below the last row

}

NumbersTable::NumbersTable() : numbers_(make<View>())
{
    const Texture texture = commonTexture("game/numbers_bg");
    const Rect row{0, TOP * pxScale(), texture.width(), (CELL_HEIGHT + GAP_Y) * pxScale()};
    background_ = addChild(make<Scale9Image>(texture, row));
    // Repeats the one-row strip instead of stretching it, which keeps the drawn rows aligned with
    // the cells.
    background_->setTiled(true);
    background_->setHeight(originalHeight());
    addChild(numbers_);
}

double NumbersTable::originalHeight()
{
    // In design pixels this is 43 + 38 * 15 + 15 = 628.
    return (TOP + (CELL_HEIGHT + GAP_Y) * ROWS + BOTTOM_MARGIN) * pxScale();
}

int NumbersTable::xOfNumber(std::uint32_t number)
{
    // Numbers start at 1, hence the subtraction: 15 stays in column 0, and 16 opens column 1 at 14
    // + 41 = 55 design pixels.
    return int((LEFT + (CELL_WIDTH + GAP_X) * double((number - 1) / ROWS)) * pxScale());
}

int NumbersTable::yOfNumber(std::uint32_t number)
{
    // 15 lands in row 14 at 43 + 38 * 14 = 575 design pixels, and 16 is back in row 0.
    return int((TOP + (CELL_HEIGHT + GAP_Y) * double((number - 1) % ROWS)) * pxScale());
}

void NumbersTable::addNumber(std::uint32_t number)
{
    auto* label = numbers_->addChild(make<XTextField>(CELL_WIDTH * pxScale(), CELL_HEIGHT * pxScale(),
        XTextFieldStyle::getChateaudeGarage(22), std::to_string(number)));
    label->setPosition(xOfNumber(number), yOfNumber(number) + pxScale());
}

void NumbersTable::reset()
{
    numbers_->removeChildren();
}
