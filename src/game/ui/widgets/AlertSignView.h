// The red badge on the corner of a button, with a count or "!": there is something new behind it.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

/// Its middle lies at its x and y.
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
