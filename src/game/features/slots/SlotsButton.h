// A button of the slot machine. It shrinks while it is pressed or disabled.
#pragma once
#include "game/assets/XTextFieldStyle.h"
#include "runtime/controls/Press.h"
#include "runtime/display/Image.h"

/// Its pivot is in its centre. Dispatches TRIGGERED like any button, and also reports the touch going down and up.
class SlotsButton : public View {
public:
    static constexpr EventType<> PRESSED{"pressed"};
    /// The touch has ended or left the button. Also dispatched if the button was disabled meanwhile.
    static constexpr EventType<> RELEASED{"released"};

    SlotsButton(std::string_view texture, std::string text, const XTextFieldStyle& style, Point pressedScale);

    /// Adds a shadow that darkens the button while it is pressed or disabled.
    void addPressedShadow();
    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);

protected:
    void touched(const Touches& touches) override;

private:
    void updateLook();

    const Point pressedScale_;
    Ref<View> face_ = make<View>();
    Ref<Image> shadow_;
    Press press_;
    bool enabled_ = true;
};
