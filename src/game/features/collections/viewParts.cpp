#include "game/features/collections/viewParts.h"

#include "game/ui/UIConstructor.h"

namespace viewParts {

Ref<Image> greyPanel(double width, double height)
{
    return UIConstructor::panel("store/grey_background", width, height);
}

void addHeaderPlate(View* parent, const Rect& area)
{
    addPanel(parent, "dialogs/collections/card_background", area, {16, 16, 8, 8})->setAlpha(0.5);
}

Ref<Quad> clearArea(double width, double height)
{
    auto area = make<Quad>(width * pxScale(), height * pxScale());
    area->setAlpha(0);
    return area;
}

Ref<Button> paddedButton(Ref<View> face, double width, double height, double scaleWhenDown)
{
    auto skin = make<View>();
    skin->addChild(clearArea(width, height));
    face->centerPivot();
    place(skin->addChild(std::move(face)), width / 2, height / 2);
    auto button = make<Button>(std::move(skin));
    button->setScaleWhenDown(scaleWhenDown);
    button->setHandCursor(true);
    button->validate();
    return button;
}

Ref<Button> dimButton()
{
    auto skin = make<Quad>(1, 1, BLACK);
    skin->setAlpha(0.5);
    auto button = make<Button>(std::move(skin));
    button->setScaleWhenDown(1);
    return button;
}

}
