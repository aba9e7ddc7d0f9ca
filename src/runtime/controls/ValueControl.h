// A control that lets the user choose a number.
#pragma once
#include "runtime/controls/Control.h"
#include "runtime/controls/ValueRange.h"

/// Dispatches CHANGE for every new value, including programmatic ones.
class ValueControl : public Control {
public:
    const ValueRange& range() const { return range_; }
    double value() const { return value_; }
    /// Clamps the value and snaps it to the range's steps.
    void setValue(double value);

protected:
    explicit ValueControl(const ValueRange& range) : range_(range), value_(range.minimum) { }

private:
    ValueRange range_;
    double value_;
};
