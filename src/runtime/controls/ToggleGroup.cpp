#include "runtime/controls/ToggleGroup.h"

void ToggleGroup::add(ToggleButton* button)
{
    button->setDeselectable(false);
    button->setSelected(false);
    buttons_.push_back(button);
    button->addEventListener(Control::CHANGE, {this, &ToggleGroup::onChange});
    if (selectedIndex_ < 0)
        setSelectedIndex(0);
}

void ToggleGroup::setSelectedIndex(int index)
{
    if (index == selectedIndex_ || index < 0 || index >= int(buttons_.size()))
        return;
    const int before = std::exchange(selectedIndex_, index);
    if (before >= 0 && buttons_[std::size_t(before)])
        buttons_[std::size_t(before)]->setSelected(false);
    if (buttons_[std::size_t(index)])
        buttons_[std::size_t(index)]->setSelected(true);
    dispatchEvent(CHANGE);
}

void ToggleGroup::onChange(const Event& event)
{
    const auto changed = std::ranges::find(buttons_, event.currentTarget, &Weak<ToggleButton>::get);
    const int index = int(changed - buttons_.begin());
    if ((*changed)->selected())
        setSelectedIndex(index);
    else if (index == selectedIndex_)
        (*changed)->setSelected(true);
}
