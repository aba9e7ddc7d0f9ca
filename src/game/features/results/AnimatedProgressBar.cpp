#include "game/features/results/AnimatedProgressBar.h"

#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"

namespace {

constexpr auto VALUE = property<&AnimatedProgressBar::value, &AnimatedProgressBar::setValue>;

Ref<Image> stretched(const Texture& texture, double column, double columnWidth, double width)
{
    auto image = make<Image>(texture);
    image->setScale9Grid(Rect{column * pxScale(), 0, columnWidth * pxScale(), 0});
    image->setWidth(width * pxScale());
    return image;
}

}

AnimatedProgressBar::AnimatedProgressBar(const AnimatedProgressLook& look)
    : background_(
          stretched(look.backgroundTexture, look.backgroundScale9X, look.backgroundScale9Width, look.bgWidth))
    , fill_(stretched(look.fillTexture, look.fillScale9X, look.fill9Width, look.bgWidth))
    , fillMask_(make<Quad>(look.fillTexture.width(), look.fillTexture.height()))
    , levelLabel_(
          make<XTextField>(88 * pxScale(), 50 * pxScale(), XTextFieldStyle::ProfileBarXpLevelTextFieldStyle))
    , edgeTexture_(look.edgeTexture)
    , maskX_(look.maskX * pxScale())
    , edgeStart_((look.fillScale9X - look.edgeWidthShift) * pxScale())
{
    fill_->setMask(fillMask_);
    addChild(fill_);
    addChild(background_);
    addChild(levelLabel_)->setY(22 * pxScale());
}

AnimatedProgressBar::~AnimatedProgressBar() = default;

void AnimatedProgressBar::setValue(double value)
{
    value = std::clamp(value, 0.0, 1.0);
    if (value == value_)
        return;
    value_ = value;
    placeEdge();
    const Texture& texture = fill_->texture();
    fillMask_->setSize(maskX_ + (texture.width() - maskX_) * value, texture.height());
}

void AnimatedProgressBar::setValues(double progress, std::uint32_t level)
{
    setValue(progress);
    levelLabel_->setNumValue(level);
}

void AnimatedProgressBar::animateValues(double progress, double duration, double delay)
{
    animationClock.cancel(valueTween_);
    valueTween_ = animationClock.tween(this, duration, Ease::out).to(VALUE, progress).after(delay).id();
    showEdge(duration, delay); // after the value tween, which also sets the scale of the edge
}

// The edge disappears shortly before the fill stops.
void AnimatedProgressBar::showEdge(double duration, double delay)
{
    if (edge_) {
        animationClock.removeTweens(edge_);
    } else {
        edge_ = make<Image>(edgeTexture_);
        edge_->centerPivot();
        edge_->setY(background_->height() / 2);
        addChild(edge_);
    }
    placeEdge();
    edge_->setAlpha(0);
    edge_->setScaleX(0);
    animationClock.tween(edge_, 0.2 * duration, Ease::out)
        .to(ALPHA, 1)
        .to(SCALE_X, 1)
        .after(delay)
        .then(0.2 * duration)
        .to(ALPHA, 0)
        .to(SCALE_X, 0)
        .after(0.55 * duration)
        .onComplete({this, &AnimatedProgressBar::removeEdge});
}

void AnimatedProgressBar::removeEdge()
{
    edge_->destroy();
    edge_ = nullptr;
}

// The edge shrinks to zero at the right end of the bar.
void AnimatedProgressBar::placeEdge()
{
    if (!edge_)
        return;
    const double width = background_->width();
    edge_->setX(edgeStart_ + (width - edgeStart_) * std::max(value_, 0.0));
    edge_->setScale(std::min(1.0, (width - edge_->x()) / (edgeTexture_.height() / 4)));
}
