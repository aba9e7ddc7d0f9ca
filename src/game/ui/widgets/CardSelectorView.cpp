#include "game/ui/widgets/CardSelectorView.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"

CardSelectorView::CardSelectorView(double width, double height, State state) : state_(state)
{
    setTouchable(false);
    const Texture topLeft = commonTexture("cards/corner_selector");
    for (std::size_t i = 0; i < corners_.size(); ++i) {
        const double side = i % 2 ? 1 : -1, end = i / 2 ? 1 : -1;
        auto& [mark, home] = corners_[i];
        mark = make<Image>(topLeft);
        home = {side * width / 2, end * height / 2};
        mark->centerPivot();
        mark->setScaleX(-side);
        mark->setScaleY(-end);
        mark->setPosition(home.x, home.y);
        mark->setAlpha(state == STATE_HIDE ? 0 : 1);
        addChild(mark);
    }
}

void CardSelectorView::setState(State state)
{
    if (state == state_)
        return;
    state_ = state;
    if (state == STATE_SHOW)
        moveCorners(20, 1, 1);
    else if (state == STATE_HIDE)
        moveCorners(-25, 0, 0);
    else
        for (const auto& [mark, home] : corners_)
            mark->setPosition(home.x, home.y);
}

void CardSelectorView::moveCorners(double distance, double alphaOnTheWay, double alphaAtHome)
{
    for (const auto& [mark, home] : corners_) {
        const double from = std::hypot(mark->x(), mark->y());
        const double share = from > 0 ? 1 - distance * pxScale() / from : 1;
        animationClock.tween(mark, 0.15, Ease::out)
            .to(X, mark->x() * share)
            .to(Y, mark->y() * share)
            .to(ALPHA, alphaOnTheWay)
            .then(0.15, Ease::outBack)
            .to(X, home.x)
            .to(Y, home.y)
            .to(ALPHA, alphaAtHome);
    }
}
