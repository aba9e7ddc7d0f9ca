#include "game/features/chests/ChestCardsGoodView.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/UIConstructor.h"

namespace {

Ref<Image> createBar(double width)
{
    auto bar = UIConstructor::icon("buy_cards/gray_bg");
    bar->setScale9Grid(ResizeUtils::getScaledRect(27, 0, 2, 0));
    if (width != 0)
        bar->setWidth(width);
    return bar;
}

}

ChestCardsGoodView::ChestCardsGoodView(double bgWidth, CardsIconView::Type cardType,
    CardsIconView::ColorType cardColorType, const XTextFieldStyle& labelStyle, std::string value)
    : ChestValuePlate(createBar(bgWidth), make<CardsIconView>(cardType, cardColorType), labelStyle,
          TWEEN_TYPE_ALL, std::move(value))
{
}

void ChestCardsGoodView::setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY)
{
    icon_->setPosition(iconShiftX * pxScale(), iconShiftY * pxScale());
    placeLabel(labelShiftX, labelShiftY);
}
