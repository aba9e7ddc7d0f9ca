#include "game/features/store/storeViews.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/UIConstructor.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"

namespace storeViews {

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
    constexpr auto style = XTextFieldStyle::getButton(32).setStroke(1, 0x12603c).setShadow(1.5, 0x12603c);
    auto face = make<View>();
    face->addChild(UIConstructor::icon("buttons/green_base"));
    if (withCashIcon)
        addIcon(face, "store/cash_price_icon", {46, 29});
    addLabel(face, style, withCashIcon ? Rect{68, 4, 112, 50} : Rect{12, 4, 180, 50}, std::move(text));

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
