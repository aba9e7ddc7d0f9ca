// A number between two buttons that make it smaller and larger.
#pragma once
#include "runtime/controls/Button.h"
#include "runtime/controls/ValueRange.h"

/// CHANGE tells of each new value, whoever set it. A button that is held goes on and on.
class NumericStepper : public Control {
public:
    /// The box lies between the buttons and shows the number.
    NumericStepper(
        const ValueRange& range, Ref<Button> less, Ref<View> box, Ref<Button> more, TextFormat format);

    const ValueRange& range() const { return range_; }
    double value() const { return value_; }
    /// Brought into the range and onto its steps.
    void setValue(double value);

protected:
    void draw() override;
    void stageChanged(bool shown) override;

private:
    void addButton(Button* button, int steps);
    void hold(int steps);
    void letGo();

    ValueRange range_;
    double value_;
    Ref<Button> less_, more_;
    Ref<View> box_;
    Ref<Label> label_;
    ClockId holding_ = 0;
    bool repeated_ = false;
};
