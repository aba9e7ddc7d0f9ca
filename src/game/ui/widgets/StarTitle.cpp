#include "game/ui/widgets/StarTitle.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"

StarTitle::StarTitle(
    std::string text, const XTextFieldStyle& style, int gap, int starsShiftX, int starsShiftY)
    : gap_(gap), starsShiftX_(starsShiftX), starsShiftY_(starsShiftY)
{
    for (Ref<Image>* star : {&leftStar_, &rightStar_}) {
        *star = addChild(make<Image>(AtlasAsset::LoadingAtlas()->getTexture("misc/white_star")));
        (*star)->setTint(style.fontColor);
    }
    label_ = addChild(make<XTextField>(0, 0, style, std::move(text)));
    label_->setX(rightStar_->width() + gap_ * pxScale());
    placeStars();
}

void StarTitle::setText(std::string text)
{
    label_->setText(std::move(text));
    placeStars();
}

void StarTitle::placeStars()
{
    const double y = (label_->height() - leftStar_->height()) / 2 + starsShiftY_ * pxScale();
    leftStar_->setY(y);
    rightStar_->setPosition(label_->x() + label_->width() + (gap_ + starsShiftX_) * pxScale(), y);
}
