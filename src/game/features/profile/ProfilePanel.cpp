#include "game/features/profile/ProfilePanel.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/UIConstructor.h"
#include "runtime/core/Clock.h"

Ref<Image> ProfilePanel::panel(double width, double height)
{
    auto panel = UIConstructor::panel("dialogs/collections/card_background", width, height, {16, 16, 8, 8});
    panel->setAlpha(0.2);
    return panel;
}

ProfilePanel::ProfilePanel(std::string title, Color titleColor)
    : title_(make<StarTitle>(std::move(title), XTextFieldStyle::getWalrus(38, titleColor), 8, 0, -4))
{
    setSize(WIDTH * pxScale(), HEIGHT * pxScale());
}

void ProfilePanel::initialize()
{
    addChild(panel(WIDTH, HEIGHT));
    addChild(title_)->alignPivot(HAlign::center, VAlign::top);
    title_->setPosition(306 * pxScale(), 14 * pxScale());
}

void ProfilePanel::bumpTitle()
{
    animationClock.tween(title_, 0.15, Ease::out)
        .to(Y, title_->y() + 40 * pxScale())
        .after(0.2)
        .then(0.05, Ease::out)
        .to(Y, title_->y());
}
