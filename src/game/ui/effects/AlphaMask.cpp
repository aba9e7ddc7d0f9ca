#include "game/ui/effects/AlphaMask.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"

AlphaMask::AlphaMask(
    double x, double y, double width, double height, double overrideStageWidth, double overrideStageHeight)
    : maskX_(std::trunc(x))
    , maskY_(std::trunc(y))
    , maskWidth_(std::trunc(width))
    , maskHeight_(std::trunc(height))
    , overrideStageWidth_(overrideStageWidth)
    , overrideStageHeight_(overrideStageHeight)
{
    for (auto& quad : alphaMaskQuads_)
        quad = addChild(make<Quad>(0, 0, BLACK));
    // Crop the outermost pixels, which would leave a thin bright seam.
    const Texture hole = commonTexture("dialogs/mask_hole_round");
    const Rect whole = hole.framed();
    const double px = pxScale();
    alphaMaskImage_ = addChild(make<Scale9Image>(
        hole.cut({1, 1, whole.width - 2, whole.height - 2}), Rect{37 * px - 1, 37 * px - 1, 2 * px, 2 * px}));
    fit();
}

void AlphaMask::letTouchesThrough(bool everywhere)
{
    alphaMaskImage_->setTouchable(false);
    for (Quad* quad : alphaMaskQuads_)
        quad->setTouchable(!everywhere);
}

void AlphaMask::tween(double x, double y, double width, double height, bool instant, double time,
    double delay, Ease transition, Callback<> onComplete)
{
    animationClock.cancel(movement_);
    movement_ = animationClock.tween(this, instant ? 0 : time, transition)
                    .to(property<&AlphaMask::maskX, &AlphaMask::setMaskX>, x)
                    .to(property<&AlphaMask::maskY, &AlphaMask::setMaskY>, y)
                    .to(property<&AlphaMask::maskWidth, &AlphaMask::setMaskWidth>, width)
                    .to(property<&AlphaMask::maskHeight, &AlphaMask::setMaskHeight>, height)
                    .after(delay)
                    .onUpdate({this, &AlphaMask::fit})
                    .onComplete(std::move(onComplete))
                    .id();
}

// The dark quads end where the hole's image begins.
void AlphaMask::fit()
{
    const double stageWidth = overrideStageWidth_ != 0 ? overrideStageWidth_ : layoutHelper()->stageWidth();
    const double stageHeight =
        overrideStageHeight_ != 0 ? overrideStageHeight_ : layoutHelper()->stageHeight();
    const double left = maskX_ - maskWidth_ / 2, right = left + maskWidth_;
    const double top = std::max(0.0, maskY_ - maskHeight_ / 2), bottom = maskY_ + maskHeight_ / 2;
    const auto place = [](Quad& quad, double x, double y, double width, double height) {
        quad.setPosition(x, y);
        quad.setSize(std::max(0.0, width), std::max(0.0, height));
    };
    const auto& [topQuad, bottomQuad, leftQuad, rightQuad] = alphaMaskQuads_;
    place(*topQuad, 0, 0, stageWidth, top);
    place(*bottomQuad, 0, bottom, stageWidth, stageHeight - bottom);
    place(*leftQuad, 0, top, left, bottom - top);
    place(*rightQuad, right, top, stageWidth - right, bottom - top);
    alphaMaskImage_->setPosition(left, maskY_ - maskHeight_ / 2);
    alphaMaskImage_->setWidth(maskWidth_);
    alphaMaskImage_->setHeight(maskHeight_);
}
