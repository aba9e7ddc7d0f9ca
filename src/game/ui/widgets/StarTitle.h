// A title between two stars of the same colour.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

/// The origin is at the left edge of the left star and at the top of the text. The width follows the text.
class StarTitle : public View {
public:
    /// In design pixels: `gap` pads both sides of the text, `starsShiftX` moves only the right star, further to the
    /// right, and `starsShiftY` moves both stars down.
    StarTitle(std::string text, const XTextFieldStyle& style, int gap = 0, int starsShiftX = 0,
        int starsShiftY = 0);

    const std::string& text() const { return label_->text(); }
    void setText(std::string text);

    XTextField* label() const { return label_; }

private:
    void placeStars();

    int gap_, starsShiftX_, starsShiftY_;
    Ref<Image> leftStar_, rightStar_;
    Ref<XTextField> label_;
};
