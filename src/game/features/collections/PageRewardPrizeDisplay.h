// An icon with a number on a plate, as shown in the bubbles.
#pragma once
#include "runtime/display/View.h"

class XTextField;

/// The origin is the centre of the icon. Nothing is visible until show() is called.
class PageRewardPrizeDisplay : public View {
public:
    enum class Kind { cash = 0, powerups = 1, dust = 8 };

    explicit PageRewardPrizeDisplay(Kind kind, int iconShiftY = 0);

    /// Sets the number and unfolds the icon, the plate and the number after `delay` seconds.
    void show(int value, double delay);
    void setValue(int value);

private:
    Ref<View> plate_, icon_;
    Ref<XTextField> valueLabel_;
};
