#include "game/ui/addViews.h"

#include "game/ui/UIConstructor.h"

Image* addIcon(View* parent, std::string_view texture, Point centre, double scale)
{
    Image* icon = parent->addChild(UIConstructor::icon(texture, scale));
    icon->setTouchable(false);
    icon->centerPivot();
    place(icon, centre);
    return icon;
}

Image* addPanel(View* parent, std::string_view texture, const Rect& area, const Rect& grid)
{
    Image* panel = parent->addChild(UIConstructor::panel(texture, area.width, area.height, grid));
    place(panel, area.x, area.y);
    return panel;
}

XTextField* addLabel(View* parent, const XTextFieldStyle& style, const Rect& area, std::string text)
{
    XTextField* label =
        parent->addChild(make<XTextField>(px(area.width), px(area.height), style, std::move(text)));
    label->setShrinkToFit(true);
    label->setTouchable(false);
    label->setPivot(px(area.width) / 2, px(area.height) / 2);
    place(label, area.x + area.width / 2, area.y + area.height / 2);
    return label;
}
