#include "game/ui/widgets/MultiCharsLabel.h"

#include "game/core/StringUtils.h"

MultiCharsLabel::MultiCharsLabel(
    const XTextFieldStyle& style, double width, double height, std::string text, bool upperCase)
    : style_(style)
    , text_(std::move(text))
    , upperCase_(upperCase)
    , label_(make<XTextField>(std::trunc(width), std::trunc(height), style))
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
        label_->setTextStyle(style_);
        label_->setText(upperCase_ ? StringUtils::upperCase(text_) : text_);
        return;
    }
    XTextFieldStyle system = style_;
    system.fontName = Fonts::SYSTEM;
    system.bold = true;
    label_->setTextStyle(system);
    label_->setText(text_);
}

void MultiCharsLabel::clean()
{
    label_->destroy();
    label_ = nullptr;
}
