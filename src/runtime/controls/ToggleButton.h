// A button that toggles between selected and unselected.
#pragma once
#include "runtime/controls/Button.h"

/// Dispatches CHANGE for every change, followed by TRIGGERED if the player made it.
class ToggleButton : public Button {
public:
    using Button::Button;

    bool selected() const { return Button::selected(); }
    void setSelected(bool selected);

    /// Sets whether a press on the selected button deselects it. A ToggleGroup turns this off for its buttons.
    void setDeselectable(bool deselectable) { deselectable_ = deselectable; }

protected:
    void trigger() override;

private:
    bool deselectable_ = true;
};
