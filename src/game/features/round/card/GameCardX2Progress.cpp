#include "game/features/round/card/GameCardX2Progress.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/round/card/GameCard.h"
#include "game/models/game/GameData.h"
#include "game/ui/ResizeUtils.h"

namespace {

// Design pixels (720p)
constexpr double TITLE_GAP = 52; // half the gap
constexpr double EDGE_MARGIN = 17;
constexpr double FUSE_MARGIN = 24;
constexpr double TITLE_Y = 39;
constexpr double BACKGROUND_HEIGHT = 19;
constexpr double BAR_HEIGHT = 21;
constexpr double FUSE_PIVOT_Y = 33;
constexpr double FUSE_PIVOT_X = 14;
constexpr double SHORTEST_BAR = 3;

constexpr auto SHOW_SCALE_Y = property<&GameCardX2Progress::showScaleY, &GameCardX2Progress::setShowScaleY>;
constexpr auto CENTER_SHIFT_X =
    property<&GameCardX2Progress::centerShiftX, &GameCardX2Progress::setCenterShiftX>;
constexpr auto PROGRESS_POSITION =
    property<&GameCardX2Progress::progressPosition, &GameCardX2Progress::setProgressPosition>;

Ref<Image> bar(std::string_view texture)
{
    auto image = make<Image>(commonTexture(texture));
    image->setTouchable(false);
    image->setScale9Grid(ResizeUtils::getScaledRect(12, 0, 2, 0)); // keeps the round ends from stretching
    image->setPivotY(image->height() / 2);
    return image;
}

}

GameCardX2Progress::GameCardX2Progress(GameCard* card) : card_(card) { }

void GameCardX2Progress::refresh()
{
    centerX_ = card_->baseWidth() / 2;
    amplitude_ = std::floor(centerX_ - (TITLE_GAP + EDGE_MARGIN + FUSE_MARGIN) * pxScale());
    place();
}

GameCardX2Progress::Side GameCardX2Progress::makeSide(double direction)
{
    Side side{direction, bar("card/2x_fuse_bg"), bar("card/2x_fuse"),
        make<AnimationContainer>(MovieClipAsset::PackBase(), true, true, "2xfuze")};
    side.fuse->setTouchable(false);
    side.fuse->setPivot(FUSE_PIVOT_X * pxScale(), FUSE_PIVOT_Y * pxScale());
    side.fuse->play();
    return side;
}

void GameCardX2Progress::show(double delay, double showTweenTime)
{
    hide();
    sides_ = {makeSide(-1), makeSide(1)};
    for (const Side& side : sides_)
        card_->container()->addChild(side.background);
    for (const Side& side : sides_) {
        card_->container()->addChild(side.bar);
        card_->container()->addChild(side.fuse);
    }
    showing_ = true;
    showScaleY_ = 0;
    centerShiftX_ = 0.15 * card_->background()->width();
    progressPosition_ = 0.6;
    place();
    const double left = 1 - (delay + showTweenTime) * 1000 / gameManager()->gameData()->x2TimeMs();
    animationClock.tween(this, showTweenTime, Ease::outBack).to(SHOW_SCALE_Y, 1).after(delay);
    animationClock.tween(this, showTweenTime)
        .to(CENTER_SHIFT_X, TITLE_GAP * pxScale())
        .to(PROGRESS_POSITION, left)
        .after(delay)
        .onComplete({this, [this] { showing_ = false; }});
}

void GameCardX2Progress::hide()
{
    animationClock.removeTweens(this);
    for (const Side& side : std::exchange(sides_, {}))
        for (View* view : {static_cast<View*>(side.background), static_cast<View*>(side.bar),
                 static_cast<View*>(side.fuse)})
            view->destroy();
}

void GameCardX2Progress::setPosition(double position)
{
    if (!showing_)
        setProgressPosition(position);
}

void GameCardX2Progress::setShowScaleY(double scale)
{
    showScaleY_ = scale;
    place();
}

void GameCardX2Progress::setCenterShiftX(double shift)
{
    centerShiftX_ = shift;
    place();
}

void GameCardX2Progress::setProgressPosition(double position)
{
    progressPosition_ = position;
    place();
}

void GameCardX2Progress::place()
{
    const double length = progressPosition_ * amplitude_;
    for (const auto& [direction, background, bar, fuse] : sides_) {
        const double start = centerX_ + direction * centerShiftX_;
        const auto lay = [this, start, toRight = direction > 0](View* view, double width, double height) {
            view->setWidth(std::max(0.0, width));
            view->setHeight(std::floor(height * pxScale()) * showScaleY_);
            view->setPosition(toRight ? start : start - view->width(), TITLE_Y * pxScale());
        };
        lay(background, centerX_ - centerShiftX_ - EDGE_MARGIN * pxScale(), BACKGROUND_HEIGHT);
        lay(bar, length + SHORTEST_BAR * pxScale(), BAR_HEIGHT);
        fuse->setPosition(start + direction * length, TITLE_Y * pxScale());
        fuse->setScaleX(direction);
        fuse->setScaleY(showScaleY_);
    }
}
