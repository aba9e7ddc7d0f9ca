#include "runtime/controls/ToggleButton.h"

void ToggleButton::setSelected(bool selected)
{
    if (selected == this->selected())
        return;
    changeSelected(selected);
    dispatchEvent(CHANGE);
}

void ToggleButton::trigger()
{
    setSelected(!selected() || !deselectable_);
    Button::trigger();
}
