#include "runtime/controls/ValueControl.h"

void ValueControl::setValue(double value)
{
    value = range_.snapped(value);
    if (value == value_)
        return;
    value_ = value;
    invalidate(DATA);
    dispatchEvent(CHANGE);
}
