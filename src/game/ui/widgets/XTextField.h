// A text of the game, in one of its styles.
#pragma once
#include "game/assets/XTextFieldStyle.h"
#include "runtime/text/Label.h"

class XTextField : public Label {
public:
    /// In pixels of the stage. `overrideFontSize` takes the place of the style's size when it is above 0.
    XTextField(double width, double height, const XTextFieldStyle& style, std::string text = "",
        double overrideFontSize = 0);

    const XTextFieldStyle& textStyle() const { return style_; }
    void setTextStyle(const XTextFieldStyle& style);

    /// The number that the text shows, without its fraction.
    double numValue() const { return value_; }
    void setNumValue(double value);
    /// Counts from the number shown to another one. A count that still runs is not stopped.
    Tween<XTextField>& animateToValue(std::uint32_t value, double duration = 1, double delay = 0);

    /// The outline and the shadow of a style, for the screen that there is. Letters that are pictures have none.
    static void setFiltersToFormat(const XTextFieldStyle& style, TextFormat& format);

private:
    XTextFieldStyle style_;
    double value_ = 0;
};

inline constexpr auto NUM_VALUE = property<&XTextField::numValue, &XTextField::setNumValue>;
