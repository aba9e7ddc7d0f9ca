#include "game/features/slots/LedText.h"

#include "game/assets/Fonts.h"
#include "game/features/slots/slotsLayout.h"
#include "game/ui/ResizeUtils.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double SQUASHED_SCALE_X = 1.3;
constexpr double GLOW_ALPHA = 0.55, GLOW_DIM_ALPHA = 0.38;
constexpr Point GLOW_MARGIN{66, 50};

}

LedText::LedText(const Line& line, Callback<> onLayout)
    : label_(make<Label>("", TextFormat{.font = Fonts::MATRIX_COMPLEX})), glow_(createGlow(line.color))
{
    setLine(line);
    onLayout_ = std::move(onLayout);
}

LedText::Line LedText::line() const
{
    return {label_->text(), label_->format().color, label_->format().size};
}

void LedText::setCenter(Point center)
{
    center_ = center;
    setText(label_->text());
}

void LedText::setLine(const Line& line)
{
    TextFormat format = label_->format();
    format.color = line.color;
    format.size = line.size;
    label_->setFormat(std::move(format));
    glow_->setTint(line.color);
    setText(line.text);
}

void LedText::setText(std::string text)
{
    label_->setText(std::move(text));
    label_->centerPivot();
    label_->setPosition(center_.x, center_.y);
    onLayout_();
}

Tween<Label>& LedText::tween(double seconds, Ease ease)
{
    return animationClock.tween(label_, seconds, ease).onUpdate(onLayout_);
}

void LedText::changeLine(const Line& line, double time, double delay, Callback<> onComplete)
{
    if (time == 0 && delay == 0) {
        label_->setScale(1);
        return setLine(line);
    }
    if (label_->text().empty() && !line.text.empty()) {
        label_->setScaleX(SQUASHED_SCALE_X);
        label_->setScaleY(0);
        setLine(line);
        tween(0.4 * time, Ease::outBack).to(SCALE_X, 1).to(SCALE_Y, 1).after(delay).onComplete(onComplete);
        return;
    }
    auto& squash = tween(0.4 * time, Ease::inBack).to(SCALE_X, SQUASHED_SCALE_X).to(SCALE_Y, 0).after(delay);
    if (line.text.empty()) {
        squash.onComplete({this, [this, onComplete] {
            setText("");
            onComplete();
        }});
        return;
    }
    squash.onComplete({this, [this, line] { setLine(line); }})
        .then(0.6 * time, Ease::outBack)
        .to(SCALE_X, 1)
        .to(SCALE_Y, 1)
        .onUpdate(onLayout_)
        .onComplete(onComplete);
}

void LedText::fitGlow()
{
    glow_->setVisible(!label_->text().empty());
    const Rect text = label_->textBounds();
    fitGlow(glow_, label_, text.width, text.height, {label_->scaleX(), std::max(0.0, label_->scaleY())});
}

Ref<Image> LedText::createGlow(Color color)
{
    auto glow = slots::centeredImage("slots/text_glow");
    glow->setScale9Grid(ResizeUtils::scaleRect({60, 45, 1, 2}));
    glow->setTint(color);
    glow->setAlpha(GLOW_ALPHA);
    return glow;
}

void LedText::fitGlow(Image* glow, const View* content, double width, double height, Point scale)
{
    glow->setPosition(content->x(), content->y());
    glow->setScaleX((width + GLOW_MARGIN.x * pxScale()) * scale.x / glow->texture().width());
    glow->setScaleY((height + GLOW_MARGIN.y * pxScale()) * scale.y / glow->texture().height());
}

void LedText::startFlicker(Image* glow)
{
    animationClock.removeTweens(glow);
    glow->setAlpha(GLOW_ALPHA);
    animationClock.tween(glow, 0.06).to(ALPHA, GLOW_DIM_ALPHA).repeat(Tween<Image>::WITHOUT_END);
}

void LedSequence::start(std::vector<LedText::Line> lines, bool loop)
{
    lines_ = std::move(lines);
    position_ = 0;
    loop_ = loop;
}

std::optional<LedText::Line> LedSequence::next()
{
    if (loop_ && position_ == lines_.size())
        position_ = 0;
    if (position_ == lines_.size())
        return {};
    return lines_[position_++];
}
