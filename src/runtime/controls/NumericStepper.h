// A number with decrement and increment buttons.
#pragma once
#include "runtime/controls/Button.h"
#include "runtime/controls/ValueControl.h"

/// The value keeps changing while a button is held down.
class NumericStepper : public ValueControl {
public:
    /// `box` is the background of the number, between the buttons.
    NumericStepper(const ValueRange& range, Ref<Button> decrement, Ref<View> box, Ref<Button> increment,
        TextFormat format);

protected:
    void draw() override;
    void stageChanged(bool shown) override;

private:
    void addButton(Button* button, int steps);
    void repeat(int steps);
    void stopRepeating();

    Ref<Button> decrement_, increment_;
    Ref<View> box_;
    Ref<Label> label_;
    ClockId repeatCall_ = 0;
    bool repeated_ = false; // the button was held down, so its release changes nothing
};
