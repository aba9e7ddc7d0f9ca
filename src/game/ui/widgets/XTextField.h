// The game's standard text field, configured by an XTextFieldStyle.
#pragma once
#include "game/assets/XTextFieldStyle.h"
#include "runtime/text/Label.h"

class XTextField : public Label {
public:
    /// The size is in stage units. A positive `overrideFontSize` replaces the style's size.
    XTextField(double width, double height, const XTextFieldStyle& style, std::string text = "",
        double overrideFontSize = 0);

    const XTextFieldStyle& textStyle() const { return style_; }
    void setTextStyle(const XTextFieldStyle& style);

    /// The numeric value, displayed truncated to an integer.
    double numValue() const { return value_; }
    void setNumValue(double value);
    /// Counts from the displayed number to `value`. Does not cancel a running count.
    Tween<XTextField>& animateToValue(std::uint32_t value, double duration = 1, double delay = 0);

    /// Applies the style's stroke and shadow, scaled for the screen. Bitmap fonts get neither.
    static void setFiltersToFormat(const XTextFieldStyle& style, TextFormat& format);

private:
    XTextFieldStyle style_;
    double value_ = 0;
};

/// Lets tweens animate the numeric value.
inline constexpr auto NUM_VALUE = property<&XTextField::numValue, &XTextField::setNumValue>;
