#include "game/features/store/storeViews.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/UIConstructor.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"

namespace storeViews {

void place(View* view, double x, double y)
{
    view->setPosition(x * pxScale(), y * pxScale());
}

Image* addPanel(View* parent, std::string_view texture, const Rect& area)
{
    const double px = pxScale();
    Image* panel = parent->addChild(UIConstructor::icon(texture));
    panel->setScale9Grid(Rect{24 * px, 24 * px, 2 * px, 2 * px});
    panel->setWidth(area.width * px);
    panel->setHeight(area.height * px);
    place(panel, area.x, area.y);
    return panel;
}

void addPlaque(View* parent, std::string_view colour, Size size, double headerHeight,
    const std::optional<StorePlaqueStyle>& style)
{
    constexpr double margin = 7;
    const std::string suffix = std::string(colour) + "_background";
    Image* outer = addPanel(parent, style ? "store/white_back_background" : "store/dark_" + suffix,
        {0, 0, size.width, size.height});
    Image* inner = addPanel(parent, style ? "store/white_background" : "store/light_" + suffix,
        {margin, headerHeight, size.width - 2 * margin, size.height - headerHeight - margin});
    if (style) {
        outer->setTint(style->backgroundColor);
        inner->setTint(style->foregroundColor);
    }
}

Image* addIcon(View* parent, std::string_view texture, Point centre)
{
    Image* icon = parent->addChild(UIConstructor::icon(texture));
    icon->setTouchable(false);
    icon->centerPivot();
    place(icon, centre.x, centre.y);
    return icon;
}

XTextField* addLabel(View* parent, std::string text, const XTextFieldStyle& style, const Rect& area)
{
    const double width = area.width * pxScale(), height = area.height * pxScale();
    XTextField* label = parent->addChild(make<XTextField>(width, height, style, std::move(text)));
    label->setShrinkToFit(true);
    label->setTouchable(false);
    label->setPivot(width / 2, height / 2);
    place(label, area.x + area.width / 2, area.y + area.height / 2);
    return label;
}

Image* addStrikeThrough(View* parent, const XTextField* label)
{
    Image* line = addIcon(parent, "store/stroke_red", {});
    line->setWidth(label->textBounds().width + 10 * pxScale());
    line->setPosition(label->x(), label->y());
    return line;
}

Button* addTouchArea(View* parent, Size size)
{
    auto skin = make<Quad>(size.width * pxScale(), size.height * pxScale());
    skin->setAlpha(0);
    Button* button = parent->addChild(make<Button>(skin));
    button->validate();
    return button;
}

Button* addPriceButton(View* parent, std::string text, bool withCashIcon, Point centre)
{
    constexpr auto style = XTextFieldStyle::getWalrus(32).setStroke(1, 0x12603c).setShadow(1.5, 0x12603c);
    auto face = make<View>();
    face->addChild(UIConstructor::icon("buttons/green_base"));
    if (withCashIcon)
        addIcon(face, "store/cash_price_icon", {46, 29});
    addLabel(face, std::move(text), style, withCashIcon ? Rect{68, 4, 112, 50} : Rect{12, 4, 180, 50});

    Button* button = parent->addChild(make<Button>(face));
    button->setScaleWhenDown(0.9);
    button->setHandCursor(true);
    button->validate();
    button->centerPivot();
    place(button, centre.x, centre.y);
    return button;
}

void fadeIn(View* view, double delay, Ease curve)
{
    view->setAlpha(0);
    animationClock.tween(view, 0.4, curve).to(ALPHA, 1).after(delay);
}

void quickPop(View* view, double delay)
{
    view->setScale(0);
    animationClock.tween(view, 0.2, Ease::out)
        .to(SCALE, 1.2)
        .after(delay)
        .then(0.15, Ease::inCubicOutBack)
        .to(SCALE, 1);
}

void callAfter(double delay, const Callback<>& call)
{
    if (delay > 0)
        animationClock.delayedCall(delay, call);
    else
        call();
}

}
