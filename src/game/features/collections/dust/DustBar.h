// Shows the player's dust balance, without the reserved dust, beside a glowing bulb, the symbol of dust. When the
// balance changes, the number counts to the new one.
#pragma once
#include "runtime/display/View.h"

class XTextField;

/// The origin is the centre of the bulb. Dispatches TRIGGERED when tapped.
class DustBar : public View {
public:
    DustBar();

    /// Returns the number that is shown at this moment, which may still be counting.
    std::uint32_t value() const;
    /// Changes only the number that is shown at this moment.
    void setValue(std::uint32_t value);
    /// Sets the balance. With `animate` the number counts to it, after `delay` seconds; otherwise it changes at once.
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
