#include "game/ui/widgets/ShowNoMoneyPopup.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/store/StoreData.h"
#include "game/store/StoreEvent.h"
#include "game/ui/IScreen.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Image.h"

namespace {

constexpr int REPEAT_LIMIT = 8;
constexpr double REPEAT_WINDOW = 5;

/// State shared by all popups.
struct Popups : Object {
    Weak<View> lastContent;
    ClockId delayedCallID = 0;
};

}

ShowNoMoneyPopup::ShowNoMoneyPopup(Color color, View* container, std::optional<Point> point,
    std::string customText, bool showStore, int customWidth)
    : color_(color)
    , container_(container)
    , point_(point)
    , text_(std::move(customText))
    , showStore_(showStore)
    , width_(customWidth)
{
}

void ShowNoMoneyPopup::fadeOutLatest()
{
    View* content = std::exchange(shared<Popups>()->lastContent, nullptr).get();
    if (!content)
        return;
    animationClock.removeTweens(content);
    animationClock.tween(content, 0.3, Ease::out).to(ALPHA, 0).onComplete({content, &View::destroy});
}

void ShowNoMoneyPopup::clearRepeatCount()
{
    animationClock.cancel(std::exchange(shared<Popups>()->delayedCallID, 0));
    gameManager()->storeData()->noMoneyRepeat = 0;
}

void ShowNoMoneyPopup::startExecution()
{
    if (showStore_ && ++gameManager()->storeData()->noMoneyRepeat >= REPEAT_LIMIT) {
        clearRepeatCount();
        Game::dispatchEvent(StoreEvent::SHOW_CASH_STORE);
        fadeOutLatest();
        return finish();
    }
    releaseSelf();
    if (container_)
        show(container_);
    else if (Game::current() && Game::current()->currentScreen())
        show(Game::current()->currentScreen());
}

void ShowNoMoneyPopup::show(View* container)
{
    const Point point = point_ ? *point_ : Point{container->width() / 2, container->height() / 2};
    fadeOutLatest();
    const Ref<View> content = createContent(point);
    container->addChild(content);
    animationClock.tween(content, 0.1).to(SCALE, 1);
    animationClock.tween(content, 0.2).to(ALPHA, 1);
    animationClock.tween(content, 2, Ease::outSine)
        .to(Y, point.y - 20 * pxScale())
        .then(1, Ease::inSine)
        .to(ALPHA, 0)
        .onComplete({content, &View::destroy});

    Popups* popups = shared<Popups>();
    popups->lastContent = content;
    if (!popups->delayedCallID)
        popups->delayedCallID =
            animationClock.delayedCall(REPEAT_WINDOW, {popups, [] { clearRepeatCount(); }});
}

Ref<View> ShowNoMoneyPopup::createContent(Point point) const
{
    const double px = pxScale();
    auto label = make<XTextField>(width_ * px, 60 * px,
        XTextFieldStyle::getWalrus(int(37 * px), color_).setStroke(0.1).setShadow(0.8), text_);
    label->setPosition(-label->width() / 2, -label->height() / 2);
    auto shadow = make<Image>(commonTexture("effects/shadow_ball"));
    shadow->setScale9Grid(Rect{39 * px, 38 * px, 2 * px, 2 * px});
    shadow->setPivotX(40 * px);
    shadow->setY(-15 * px);
    shadow->setWidth(label->textBounds().width + 18 * px);
    shadow->setHeight(55 * px);

    auto content = make<View>();
    content->setTouchable(false);
    content->addChild(shadow);
    content->addChild(label);
    content->setPosition(point.x, point.y);
    content->setAlpha(0);
    content->setScale(0.6);
    return content;
}
