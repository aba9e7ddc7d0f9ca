#include "game/features/quests/questCardParts.h"

#include "game/ui/UIConstructor.h"
#include "runtime/core/Clock.h"

namespace questCard {

Ref<Image> image(std::string_view name)
{
    auto view = UIConstructor::icon(name);
    view->centerPivot();
    view->setTouchable(false);
    return view;
}

Ref<Image> plate(std::string_view name, double width, double height)
{
    auto view = image(name);
    const Texture& texture = view->texture();
    view->setScale9Grid(Rect{texture.width() / 2 - px(1), texture.height() / 2 - px(1), px(2), px(2)});
    view->setWidth(px(width));
    view->setHeight(px(height));
    return view;
}

Ref<XTextField> label(double width, double height, const XTextFieldStyle& style, std::string text)
{
    auto view = make<XTextField>(px(width), px(height), style, std::move(text));
    view->setShrinkToFit(true);
    view->setPivot(px(width) / 2, px(height) / 2);
    view->setTouchable(false);
    return view;
}

Ref<Image> outerFrame()
{
    return plate("quests/outer_bg", 290, 555);
}

Ref<Image> innerBackground(Color tint)
{
    auto view = plate("quests/inner_bg", 276, 541);
    view->setTint(tint);
    return view;
}

Ref<XTextField> title(std::string text)
{
    auto view = label(236, 48, outlined(33).setShadow(2, INK, 0.4), std::move(text));
    view->setY(px(-243));
    return view;
}

XTextFieldStyle outlined(int fontSize, Color color)
{
    return XTextFieldStyle::getWalrus(fontSize, color).setStroke(1.2, INK);
}

void onTouch(View* view, TouchPhase phase, Callback<> callback, Propagation propagation)
{
    view->setTouchable(true);
    view->addEventListener(View::TOUCH, {view, [=](Event& event) {
        if (propagation == Propagation::stop)
            event.stopPropagation();
        const Touch& touch = event.data<Touches>().changed();
        if (touch.phase == phase && !touch.cancelled && touch.on(view))
            callback();
    }});
}

Tween<View>& collapse(View* face, double delay, double bulgeTime, double closeTime)
{
    return animationClock.tween(face, bulgeTime, Ease::out)
        .to(SCALE_X, face->scaleX() < 0 ? -1.1 : 1.1) // a back face stays mirrored
        .to(SCALE_Y, 0.9)
        .after(delay)
        .then(closeTime, Ease::out)
        .to(SCALE_X, 0)
        .to(SCALE_Y, 1.15);
}

}
