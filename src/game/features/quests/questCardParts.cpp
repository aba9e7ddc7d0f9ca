#include "game/features/quests/questCardParts.h"

#include "runtime/core/Clock.h"

namespace questCard {

Image* addPlate(View* parent, std::string_view texture, const Rect& area)
{
    Image* plate = addPanel(parent, texture, area);
    plate->alignPivotAndMove(HAlign::center, VAlign::center);
    plate->setTouchable(false);
    return plate;
}

Image* addOuterFrame(View* parent)
{
    return addPlate(parent, "quests/outer_bg", areaAround({}, 290, 555));
}

Image* addInnerBackground(View* parent, Color tint)
{
    Image* background = addPlate(parent, "quests/inner_bg", areaAround({}, 276, 541));
    background->setTint(tint);
    return background;
}

XTextField* addTitle(View* parent, std::string text)
{
    const XTextFieldStyle style = outlined(33).setShadow(2, INK, 0.4);
    return addLabel(parent, style, areaAround({0, -243}, 236, 48), std::move(text));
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
