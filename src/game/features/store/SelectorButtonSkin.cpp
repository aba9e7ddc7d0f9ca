#include "game/features/store/SelectorButtonSkin.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/addViews.h"
#include "runtime/display/Quad.h"

SelectorButtonSkin::SelectorButtonSkin(std::string text, bool selected)
{
    addChild(make<Quad>(299 * pxScale(), 94 * pxScale()))->setAlpha(0);
    addLabel(this, XTextFieldStyle::getButton(60, selected ? 0x3d3d3d : 0xebebeb), {0, 27, 294, 44},
        std::move(text));
}
