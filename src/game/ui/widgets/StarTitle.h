// A title between two stars of its colour.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

/// Begins with the left star and is as wide as its text makes it.
class StarTitle : public View {
public:
    /// In pixels of the large pictures: the room on both sides of the text, and how much further right the right star
    /// and how much lower both stars lie.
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
