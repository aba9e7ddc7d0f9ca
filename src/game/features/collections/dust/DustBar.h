// Shows the player's dust balance, without the reserved dust, beside a glowing bulb, the symbol of dust. The bar checks
// the balance every frame. When it changes, the displayed number counts to the new balance.
#pragma once
#include "runtime/display/View.h"

class XTextField;

/// The origin is the centre of the bulb. Dispatches TRIGGERED when tapped.
class DustBar : public View {
public:
    DustBar();

    /// The displayed number. While it is counting, it differs from the balance.
    std::uint32_t value() const;
    /// Displays another number until the balance changes.
    void setValue(std::uint32_t value);
    /// Changes the displayed number to a new balance. With `animate` it counts there, starting after `delay` seconds;
    /// otherwise it changes at once. The bar calls this itself when the player's balance has changed.
    void setNewValue(std::uint32_t newValue, bool animate = true, double delay = 0);

    /// The touch area, which does not change while the bulb pulses.
    Rect bounds() const override;

private:
    void followPlayer(); // called every frame; shows the player's balance

    Ref<View> bulb_;
    Ref<XTextField> label_;
    std::uint32_t targetValue_ = 0;
    ClockId counting_ = 0;
};
