#include "game/ui/widgets/ShowNoMoneyPopup.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Image.h"

namespace {

struct Latest : Object {
    Weak<View> content;
};

void fadeOut(View* content)
{
    animationClock.removeTweens(content);
    animationClock.tween(content, 0.3, Ease::out).to(ALPHA, 0).onComplete({content, &View::destroy});
}

}

ShowNoMoneyPopup::ShowNoMoneyPopup(
    Color color, View* container, Point point, std::string customText, int customWidth)
    : color_(color), container_(container), point_(point), text_(std::move(customText)), width_(customWidth)
{
}

void ShowNoMoneyPopup::startExecution()
{
    releaseSelf();
    Weak<View>& latest = shared<Latest>()->content;
    if (latest)
        fadeOut(latest);
    const Ref<View> content = createContent();
    latest = content;
    container_->addChild(content);
    animationClock.tween(content, 0.1).to(SCALE, 1);
    animationClock.tween(content, 0.2).to(ALPHA, 1);
    animationClock.tween(content, 2, Ease::outSine)
        .to(Y, point_.y - 20 * pxScale())
        .then(1, Ease::inSine)
        .to(ALPHA, 0)
        .onComplete({content, &View::destroy});
}

Ref<View> ShowNoMoneyPopup::createContent() const
{
    const double px = pxScale();
    auto label = make<XTextField>(width_ * px, 60 * px,
        XTextFieldStyle::getWalrus(int(37 * px), color_).setStroke(0.1).setShadow(0.8), text_);
    label->setPosition(-label->width() / 2, -label->height() / 2);
    auto shadow = make<Image>(AtlasAsset::CommonAtlas()->getTexture("effects/shadow_ball"));
    shadow->setScale9Grid(Rect{39 * px, 38 * px, 2 * px, 2 * px});
    shadow->setPivotX(40 * px);
    shadow->setY(-15 * px);
    shadow->setWidth(label->textBounds().width + 18 * px);
    shadow->setHeight(55 * px);

    auto content = make<View>();
    content->setTouchable(false);
    content->addChild(shadow);
    content->addChild(label);
    content->setPosition(point_.x, point_.y);
    content->setAlpha(0);
    content->setScale(0.6);
    return content;
}
