// The red notification badge on a button's corner, showing a count or "!".
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

/// Centered on its position.
class AlertSignView : public View {
public:
    explicit AlertSignView(const std::string& text);

    const std::string& text() const { return label_->text(); }
    void setText(const std::string& text);
    /// The badge shrinks, and pops up again with another text.
    void animateText(const std::string& value, double delay = 0);

private:
    Ref<Image> background_;
    Ref<XTextField> label_;
};
