// The row at the top of a locked chest slot: a padlock and the time that unlocking takes.
#pragma once
#include "runtime/display/Image.h"

class ChestData;
class XTextField;

/// Add it to the slot's view without setting a position: the row places itself.
class ChestSlotPadlock : public View {
public:
    explicit ChestSlotPadlock(const ChestData& chest);
    ~ChestSlotPadlock() override;

    /// Bounces in together with a chest that lands in the slot.
    void dropIn();
    /// Pops in after one second, when the slots have risen into view.
    void popIn();
    /// Hides the padlock and the time label by shrinking them; their background stays visible.
    void fold();
    /// Plays the fold() animation, then destroys this view.
    void dismiss();
    /// Stops the animations and puts the padlock and the time back in their row.
    void removeTweens();

private:
    void shrink(Callback<> onComplete);

    double rowY_;
    Ref<Image> padlockIcon_;
    Ref<XTextField> timeoutLabel_;
};
