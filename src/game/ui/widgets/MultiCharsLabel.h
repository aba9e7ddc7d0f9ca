// The name of a player: in the letters of its style where these have all of it, else altogether in the system's.
#pragma once
#include "game/ui/widgets/XTextField.h"

/// Whoever makes it shows its text field.
class MultiCharsLabel : public Object {
public:
    /// With `upperCase` a text in the style's own letters is shown in capitals.
    MultiCharsLabel(const XTextFieldStyle& style, double width, double height, std::string text = "",
        bool upperCase = false);

    XTextField* textField() const { return label_; }

    const std::string& text() const { return text_; }
    void setText(std::string text);

    /// Shows with the next text, or at once with `redraw`.
    void setStyle(const XTextFieldStyle& style, bool redraw = false);

    /// Takes the text field away for good.
    void clean();

private:
    void show();

    XTextFieldStyle style_;
    std::string text_;
    bool upperCase_;
    Ref<XTextField> label_;
};
