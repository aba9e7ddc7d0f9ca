#include "game/ui/widgets/MultiCharsLabel.h"

#include "game/core/StringUtils.h"
#include "runtime/text/FontBook.h"
#include "runtime/text/FontFace.h"

MultiCharsLabel::MultiCharsLabel(
    const XTextFieldStyle& style, double width, double height, std::string text, bool upperCase)
    : style_(style)
    , width_(std::trunc(width))
    , height_(std::trunc(height))
    , text_(std::move(text))
    , upperCase_(upperCase)
    , label_(make<XTextField>(width_, height_, style))
{
    label_->setShrinkToFit(true);
    label_->setEllipsis(true);
    show();
}

void MultiCharsLabel::setText(std::string text)
{
    if (text == text_)
        return;
    text_ = std::move(text);
    show();
}

void MultiCharsLabel::setStyle(const XTextFieldStyle& style, bool redraw)
{
    style_ = style;
    if (redraw)
        show();
}

void MultiCharsLabel::show()
{
    if (Fonts::allCharsInFont(style_.fontName, text_)) {
        applyStyle(style_);
        label_->setText(upperCase_ ? StringUtils::upperCase(text_) : text_);
        return;
    }
    XTextFieldStyle system = style_;
    system.fontName = Fonts::SYSTEM;
    system.bold = true;
    applyStyle(system);
    label_->setText(text_);
}

// The default font's lines are higher. The box grows with them, so that all names in a list have the same size.
void MultiCharsLabel::applyStyle(const XTextFieldStyle& style)
{
    const auto lineHeight = [](std::string_view font) {
        return FontBook::shared().mainFace(font).lineHeight();
    };
    const double height = height_ * lineHeight(style.fontName) / lineHeight(style_.fontName);
    label_->setTextStyle(style);
    label_->setSize(width_, height);
    label_->setPivotY((height - height_) / 2);
}

void MultiCharsLabel::clean()
{
    label_->destroy();
    label_ = nullptr;
}
