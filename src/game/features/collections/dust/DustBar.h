// Shows the player's dust balance beside a glowing bulb. Reserved dust (credited but not yet shown) is left
// out; the number counts up when it is released.
#pragma once
#include "runtime/display/View.h"

class XTextField;

/// The origin is the centre of the bulb. Dispatches TRIGGERED when tapped.
class DustBar : public View {
public:
    DustBar();

    /// Returns the number that is shown at this moment.
    std::uint32_t value() const;
    void setValue(std::uint32_t value);
    void setNewValue(int newValue, bool animate = true, double delay = 0);

    /// The touch area, which does not change while the bulb pulses.
    Rect bounds() const override;

private:
    void followPlayer();

    Ref<View> bulb_;
    Ref<XTextField> label_;
    int targetValue_ = 0;
    ClockId counting_ = 0;
};
