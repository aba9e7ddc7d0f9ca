#include "game/ui/bars/Scale9ProgressBar.h"

#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"

namespace {

constexpr auto VALUE = property<&Scale9ProgressBar::value, &Scale9ProgressBar::setValue>;

Ref<Image> sliced(const Texture& texture, const Rect& grid, double width)
{
    auto image = make<Image>(texture);
    image->setScale9Grid(grid);
    image->setWidth(width);
    return image;
}

}

Scale9ProgressBar::Scale9ProgressBar(const Texture& foregroundTexture, const Rect& foregroundScale9Rect,
    const Texture& fillTexture, const Rect& fillScale9Rect, double bgWidth, double fillShiftY,
    double fillLeftGap, double fillRightGap, bool enableFillCorrection, bool fillMaskMode)
    : glass_(sliced(foregroundTexture, foregroundScale9Rect, bgWidth))
    , fill_(sliced(fillTexture, fillScale9Rect, bgWidth - fillLeftGap - fillRightGap))
    , room_(bgWidth - fillLeftGap - fillRightGap)
    , enableFillCorrection_(enableFillCorrection)
{
    fill_->setPivotY(fillTexture.height() / 2);
    fill_->setPosition(fillLeftGap, fillShiftY + fillTexture.height() / 2);
    if (fillMaskMode) {
        fillMask_ = make<Quad>(0, foregroundTexture.height());
        fill_->setMask(fillMask_);
    }
    addChild(fill_);
    addChild(glass_);
    showValue();
}

void Scale9ProgressBar::setLabel(const XTextFieldStyle& style, int shiftX, int shiftY)
{
    if (label_)
        label_->destroy();
    label_ = make<XTextField>(glass_->width(), glass_->height(), style);
    label_->setPosition(shiftX * pxScale(), shiftY * pxScale());
    addChild(label_);
}

void Scale9ProgressBar::setLabelText(const std::string& text)
{
    if (label_)
        label_->setText(text);
}

void Scale9ProgressBar::setBackgroundImage(
    const Texture& backgroundTexture, const Rect& scale9Grid, double bgWidth, Color color, double alpha)
{
    auto background = sliced(backgroundTexture, scale9Grid, bgWidth);
    background->setTint(color);
    background->setAlpha(alpha);
    background->setPosition((glass_->width() - bgWidth) / 2, (glass_->height() - background->height()) / 2);
    addChildAt(background, 0);
}

void Scale9ProgressBar::setValue(double value)
{
    value = std::clamp(value, 0.0, 1.0);
    if (value == value_)
        return;
    value_ = value;
    showValue();
}

void Scale9ProgressBar::animateValues(double progress, double duration, double delay, Ease transition)
{
    animationClock.cancel(valueTween_);
    if (duration == 0 && delay == 0)
        return setValue(progress);
    valueTween_ = animationClock.tween(this, duration, transition).to(VALUE, progress).after(delay).id();
}

void Scale9ProgressBar::showValue()
{
    const Texture& texture = fill_->texture();
    if (fillMask_)
        fillMask_->setSize(texture.width() * value_, glass_->texture().height());
    else
        fill_->setWidth(room_ * value_);
    if (!enableFillCorrection_)
        return;
    const double fullHeightWidth = texture.width() / 2;
    const double part = std::min(1.0, fill_->width() / fullHeightWidth);
    fill_->setHeight(texture.height() * std::pow(part, 0.4));
}
