// A radio group: exactly one of its toggle buttons is selected.
#pragma once
#include "runtime/controls/ToggleButton.h"

class ToggleGroup : public EventDispatcher {
public:
    /// Dispatched when selectedIndex() changes, whether by a tap or by a call.
    static constexpr EventType<> CHANGE = Control::CHANGE;

    /// The first button added starts out selected.
    void add(ToggleButton* button);

    /// -1 while the group is empty.
    int selectedIndex() const { return selectedIndex_; }
    void setSelectedIndex(int index);

private:
    void onChange(const Event& event);

    std::vector<Weak<ToggleButton>> buttons_;
    int selectedIndex_ = -1;
};
