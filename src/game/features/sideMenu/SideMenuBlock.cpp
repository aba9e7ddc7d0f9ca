#include "game/features/sideMenu/SideMenuBlock.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

namespace {

constexpr double OVERHANG = 400;
constexpr double LINE_HEIGHT = 2;
constexpr Color LINE_COLOR = 0xcccccc;

}

Quad* SideMenuBlock::addBackground(View* block, double height, Color color, double alpha)
{
    const auto background =
        block->addChild(make<Quad>((OVERHANG + WIDTH) * pxScale(), height * pxScale(), color));
    background->setX(-OVERHANG * pxScale());
    background->setAlpha(alpha);
    return background;
}

void SideMenuBlock::addLine(View* block, double y)
{
    addBackground(block, LINE_HEIGHT, LINE_COLOR)->setY(y * pxScale());
}

SideMenuBlock::SideMenuBlock(const Background& background, double height, double width)
    : background_(background)
    , backgroundQuad_(addBackground(this, background.height, background.color, background.alpha))
{
    setSize(width * pxScale(), height * pxScale());
    setScaleWhenDown(1);
    setHandCursor(true);
}

void SideMenuBlock::addIcon(const Texture& icon)
{
    const auto image = addChild(make<Image>(icon));
    image->centerPivot();
    image->setPosition(72 * pxScale(), 36 * pxScale());
}

void SideMenuBlock::addLabel(const std::string& text)
{
    const auto label =
        addChild(make<XTextField>(342 * pxScale(), 50 * pxScale(), XTextFieldStyle::getButton(28), text));
    label->setPosition(100 * pxScale(), 14 * pxScale());
}

void SideMenuBlock::stateChanged()
{
    backgroundQuad_->setColor(state() == ButtonState::down ? background_.pressedColor : background_.color);
}
