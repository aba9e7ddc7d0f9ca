// A label for player names. It uses the default font (Fonts::SYSTEM) if the style's font lacks a character of the name.
#pragma once
#include "game/ui/widgets/XTextField.h"

/// This is not a view: the owner adds textField() to the display list. It stays the same object when the text changes.
class MultiCharsLabel : public Object {
public:
    /// `upperCase` applies only when the style's own font is used.
    MultiCharsLabel(const XTextFieldStyle& style, double width, double height, std::string text = "",
        bool upperCase = false);

    XTextField* textField() const { return label_; }

    const std::string& text() const { return text_; }
    void setText(std::string text);

    /// Takes effect with the next text, or immediately with `redraw`.
    void setStyle(const XTextFieldStyle& style, bool redraw = false);

    /// Destroys the text field. The label cannot be used afterwards.
    void clean();

private:
    void show();
    /// Applies a style with the font of `style_` or the default font.
    void applyStyle(const XTextFieldStyle& style);

    XTextFieldStyle style_;
    double width_, height_;
    std::string text_;
    bool upperCase_;
    Ref<XTextField> label_;
};
