#include "game/ui/widgets/Tooltip.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/UIConstructor.h"

namespace {

/// The direction from the bubble to its anchor, for each Align value.
constexpr std::array directions{Point{0, 1}, Point{0, -1}, Point{1, 0}, Point{-1, 0}};

constexpr double BODY_SCALE = 0.5, TAIL_SCALE = 0.3;
constexpr double MARGIN = 10, OVERLAP = 4, TAIL_MARGIN = 20; // design pixels

}

Tooltip::Tooltip(View* anchor, std::string text, Align align, Point anchorShift)
    : anchor_(anchor)
    , align_(align)
    , anchorShift_(anchorShift)
    , background_(UIConstructor::icon("dialogs/chest/window_white_bg"))
    , tail_(UIConstructor::icon("dialogs/chest/window_white_corner"))
    , textField_(make<XTextField>(
          0, 0, XTextFieldStyle::getChateaudeGarage(21, 0x6a6a6a, HAlign::left), std::move(text)))
{
    body_->setScale(BODY_SCALE);
    body_->addChild(background_);
    addChild(body_);
    addChild(tail_);
    addChild(textField_);
    background_->setScale9Grid(ResizeUtils::getScaledRect(25, 25, 55, 55));
    tail_->centerPivot();
    tail_->setScale(TAIL_SCALE);
    textField_->setHtml(true);
    setTouchable(false);
}

void Tooltip::draw()
{
    const double margin = MARGIN * pxScale(), overlap = OVERLAP * pxScale();
    const double halfTail = tail_->texture().height() * TAIL_SCALE / 2, tail = 2 * halfTail - overlap;
    const auto [toX, toY] = directions[std::size_t(align_)];
    bodySize_ = {textField_->width() + 2 * margin, textField_->height() + 2 * margin};
    const auto [width, height] = bodySize_;
    background_->setWidth(width / BODY_SCALE);
    background_->setHeight(height / BODY_SCALE);

    // The body makes room for a tail above it or to its left.
    const double x = toX < 0 ? tail : 0, y = toY < 0 ? tail : 0;
    body_->setPosition(x, y);
    textField_->setPosition(x + margin, y + margin);
    tail_->setRotation(std::atan2(-toX, toY));
    tail_->setPosition(x + width / 2 + toX * (width / 2 + halfTail - overlap),
        y + height / 2 + toY * (height / 2 + halfTail - overlap));
    setSizeInternal(width + std::abs(toX) * tail, height + std::abs(toY) * tail);
}

void Tooltip::moveTailX(double shift)
{
    const double margin = TAIL_MARGIN * pxScale();
    tail_->setX(std::max(margin, std::min(tail_->x() + shift, bodySize_.width - margin)));
}
