#include "game/features/chests/ChestGoodView.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"

namespace {

Ref<Image> createBar(const Texture& texture, const std::optional<Rect>& grid, double width)
{
    auto bar = make<Image>(texture);
    bar->setScale9Grid(grid);
    if (grid && width != 0)
        bar->setWidth(width);
    return bar;
}

Ref<Image> createIcon(const Texture& texture)
{
    auto icon = make<Image>(texture);
    icon->centerPivot();
    return icon;
}

void replaceTexture(Image* image, const Texture& texture)
{
    image->setTexture(texture);
    image->readjustSize();
    image->alignPivot(HAlign::left, VAlign::center);
}

}

ChestGoodView::ChestGoodView(AtlasAsset* atlas, std::string_view bgTexture,
    const std::optional<Rect>& bgScale9Rect, double bgWidth, std::string_view iconTexture,
    const XTextFieldStyle& labelStyle, TweenType tweenType, std::string valueString)
    : ChestValuePlate(createBar(atlas->getTexture(bgTexture), bgScale9Rect, bgWidth),
          createIcon(atlas->getTexture(iconTexture)), labelStyle, tweenType, std::move(valueString))
{
}

void ChestGoodView::reInit(AtlasAsset* atlas, std::string_view bgTexture, std::string_view iconTexture,
    const XTextFieldStyle& labelStyle, TweenType tweenType)
{
    replaceTexture(background_, atlas->getTexture(bgTexture));
    replaceTexture(static_cast<Image*>(icon_.get()), atlas->getTexture(iconTexture));
    tweenType_ = tweenType;
    if (labelStyle != label_->textStyle())
        label_->setTextStyle(labelStyle);
}

void ChestGoodView::setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY)
{
    icon_->alignPivot(HAlign::left, VAlign::center);
    icon_->setPosition(iconShiftX * pxScale(), iconShiftY * pxScale());
    placeLabel(labelShiftX, labelShiftY);
}
