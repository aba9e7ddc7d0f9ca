// An amount of cash, power-ups or dust, as shown in the speech bubbles of the collections and inventory screens: a
// number on a plate, with an icon.
#pragma once
#include "runtime/display/View.h"

class XTextField;

/// The origin is the centre of the icon. Nothing is visible until show() is called.
class PageRewardPrizeDisplay : public View {
public:
    enum class Kind { cash = 0, powerups = 1, dust = 8 }; // the numbers of the protocol's commodity types

    /// `iconShiftY` moves a cash or power-ups icon down, in design pixels. It has no effect on a dust icon.
    explicit PageRewardPrizeDisplay(Kind kind, int iconShiftY = 0);

    /// Sets the number and unfolds the icon, the plate and the number after `delay` seconds.
    void show(int value, double delay);
    void setValue(int value);

private:
    Ref<View> plate_, icon_;
    Ref<XTextField> valueLabel_;
};
