// Shows the player's dust balance beside a glowing bulb, the symbol of dust. The balance excludes reserved dust. When
// that is released, the number counts up.
#pragma once
#include "runtime/display/View.h"

class XTextField;

/// The origin is the centre of the bulb. Dispatches TRIGGERED when tapped.
class DustBar : public View {
public:
    DustBar();

    /// Returns the number that is shown at this moment, which may still be counting.
    std::uint32_t value() const;
    void setValue(std::uint32_t value);
    /// Sets the balance. With `animate` the number counts to it, after `delay` seconds.
    void setNewValue(int newValue, bool animate = true, double delay = 0);

    /// The touch area, which does not change while the bulb pulses.
    Rect bounds() const override;

private:
    void followPlayer(); // updates the balance every frame

    Ref<View> bulb_;
    Ref<XTextField> label_;
    int targetValue_ = 0;
    ClockId counting_ = 0;
};
