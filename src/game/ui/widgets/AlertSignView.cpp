#include "game/ui/widgets/AlertSignView.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"

namespace {

/// An offset that optically centres a text in the circle.
struct Nudge {
    std::string_view text;
    double x, y;
};

constexpr std::array nudges{
    Nudge{"1", -1.98, 1.2},
    Nudge{"2", -1.7, 0.4},
    Nudge{"3", -0.98, 1},
    Nudge{"4", -1.8, 0.6},
    Nudge{"5", 0, 1},
    Nudge{"6", -1, 1},
    Nudge{"7", -0.7, 1.2},
    Nudge{"!", -1.3, 1.2},
};
constexpr Nudge otherTexts{"", -2, 1.2}, longTexts{"", 0, 1.2};

constexpr int FONT_SIZE = 24;
constexpr int LONG_TEXT_SIZE = 50; // a long text's font size times its length

}

AlertSignView::AlertSignView(const std::string& text)
    : background_(make<Image>(commonTexture("controls/red_bordered_circle")))
    , label_(make<XTextField>(0, 0, XTextFieldStyle::getWalrus(FONT_SIZE)))
{
    addChild(background_)->centerPivot();
    addChild(label_);
    setText(text);
}

void AlertSignView::setText(const std::string& text)
{
    const auto found = std::ranges::find(nudges, text, &Nudge::text);
    const bool isLong = text.size() > 2; // some players have hundreds of free spins
    const Nudge& nudge = found != nudges.end() ? *found : isLong ? longTexts : otherTexts;
    label_->setTextStyle(XTextFieldStyle::getWalrus(isLong ? LONG_TEXT_SIZE / int(text.size()) : FONT_SIZE));
    label_->setText(text);
    label_->centerPivot();
    label_->setPosition(std::trunc(nudge.x * pxScale()), std::trunc(nudge.y * pxScale()));
}

void AlertSignView::animateText(const std::string& value, double delay)
{
    if (value == text())
        return;
    for (View* part : {static_cast<View*>(label_), static_cast<View*>(background_)})
        animationClock.removeTweens(part);
    animationClock.tween(label_, 0.15, Ease::inBack)
        .to(SCALE, 0)
        .after(delay)
        .onComplete({this, [this, value] { setText(value); }})
        .then(0.35, Ease::outBack)
        .to(SCALE, 1);
    animationClock.tween(background_, 0.15, Ease::inBack)
        .to(SCALE, 0.7)
        .after(delay)
        .then(0.35, Ease::outBack)
        .to(SCALE, 1);
}
