#include "game/session/loading/NewProgressBar.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/ResizeUtils.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double INITIAL_WIDTH = 974;
constexpr double LINE_X = 10, LINE_Y = 6;
constexpr double FULL_WIDTH_SECONDS = 2;

Ref<Image> part(const char* name, double stretchFrom, double stretchWidth)
{
    auto image = make<Image>(AtlasAsset::LoadingAtlas()->getTexture(name));
    image->setScale9Grid(ResizeUtils::getScaledRect(stretchFrom, 0, stretchWidth, 0));
    return image;
}

}

NewProgressBar::NewProgressBar()
    : background_(part("misc/progress_bg", 20, 2))
    , line_(part("misc/progress_line", 465, 1))
    , head_(make<Image>(AtlasAsset::LoadingAtlas()->getTexture("misc/progress_ball")))
{
    const double scale = pxScale();
    background_->setWidth(INITIAL_WIDTH * scale);
    line_->setPosition(LINE_X * scale, LINE_Y * scale);
    line_->setWidth(0);
    head_->centerPivot();
    head_->setScaleX(0.7);
    head_->setY(background_->height() / 2);
    for (const Ref<Image>& image : {background_, line_, head_})
        addChild(image);
    moveHead();
}

void NewProgressBar::setWidth(double width)
{
    background_->setWidth(width);
    animationClock.removeTweens(line_);
    line_->setWidth(lineWidth());
    moveHead();
}

double NewProgressBar::lineWidth() const
{
    return progress_ * (background_->width() - 2 * LINE_X * pxScale());
}

void NewProgressBar::setProgress(double progress)
{
    progress = std::clamp(progress, 0.0, 1.0);
    if (progress == progress_)
        return;
    const double seconds = std::abs(progress - std::exchange(progress_, progress)) * FULL_WIDTH_SECONDS;
    animationClock.removeTweens(line_);
    animationClock.tween(line_, seconds, Ease::out)
        .to(WIDTH, lineWidth())
        .onUpdate({this, &NewProgressBar::moveHead});
}

void NewProgressBar::moveHead()
{
    head_->setX(line_->x() + line_->width());
}
