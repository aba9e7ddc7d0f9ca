#include "game/ui/widgets/XTextField.h"

#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/core/numbers.h"
#include "runtime/text/FontBook.h"

namespace {

void applyStyle(const XTextFieldStyle& style, TextFormat& format)
{
    Fonts::dynamicCreateBitmapFont(style);
    format.font = std::string(style.fontName);
    format.size = style.fontSize * pxScale();
    format.color = style.fontColor;
    format.bold = style.bold;
    format.hAlign = style.hAlign;
    format.vAlign = style.vAlign;
    format.evenDigits = style.evenDigits;
    XTextField::setFiltersToFormat(style, format);
}

// Truncates the font size. A later setTextStyle() doesn't.
TextFormat formatOf(const XTextFieldStyle& style, double overrideFontSize)
{
    TextFormat format;
    applyStyle(style, format);
    format.size = std::trunc((overrideFontSize > 0 ? overrideFontSize : style.fontSize) * pxScale());
    return format;
}

}

XTextField::XTextField(
    double width, double height, const XTextFieldStyle& style, std::string text, double overrideFontSize)
    : Label(std::move(text), formatOf(style, overrideFontSize), width, height), style_(style)
{
}

void XTextField::setTextStyle(const XTextFieldStyle& style)
{
    if (style == style_)
        return;
    style_ = style;
    TextFormat changed = format();
    applyStyle(style, changed);
    setFormat(std::move(changed));
}

void XTextField::setNumValue(double value)
{
    value_ = value;
    setText(std::to_string(toInt64(value)));
}

Tween<XTextField>& XTextField::animateToValue(std::uint32_t value, double duration, double delay)
{
    return animationClock.tween(this, duration).to(NUM_VALUE, value).after(delay);
}

void XTextField::setFiltersToFormat(const XTextFieldStyle& style, TextFormat& format)
{
    format.effects.clear();
    if (FontBook::shared().bitmapFont(style.fontName))
        return;
    const double scale = pxScale() * Label::devicePixels(); // the views' own scales are applied when drawing
    if (style.strokeSize > 0)
        format.effects.push_back(TextEffect::outline(style.strokeColor, style.strokeSize * scale));
    if (style.shadowSize > 0)
        format.effects.push_back(TextEffect::shadow(style.shadowColor, style.shadowSize * scale,
            style.shadowAngle, style.shadowBlur * scale, style.shadowStrength * scale, style.shadowAlpha));
}
