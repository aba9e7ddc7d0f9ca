// A button that stays pressed until it is pressed again.
#pragma once
#include "runtime/controls/Button.h"

/// CHANGE tells of each change, whoever made it. TRIGGERED follows when it was the player.
class ToggleButton : public Button {
public:
    using Button::Button;

    bool selected() const { return Button::selected(); }
    void setSelected(bool selected);

    /// Off for one of a group, which another must take over from.
    void setDeselectable(bool deselectable) { deselectable_ = deselectable; }

protected:
    void trigger() override;

private:
    bool deselectable_ = true;
};
