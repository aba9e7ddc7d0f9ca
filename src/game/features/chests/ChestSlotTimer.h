// The countdown of an unlocking chest slot: a clock at the top, and at the bottom the price for opening the
// chest at once.
#pragma once
#include "runtime/core/Timers.h"
#include "runtime/display/Image.h"

class ChestData;
class ClockTimerView;
class XTextField;

/// Place it at the slot's origin. Delays are in seconds.
class ChestSlotTimer : public View {
public:
    /// `onTimeUp` runs once, when the chest has become ready.
    ChestSlotTimer(ChestData* chest, Callback<> onTimeUp);
    ~ChestSlotTimer() override;

    /// Starts the countdown. The clock's background, the clock and the price each appear after their own delay.
    void show(double backgroundDelay, double clockDelay, double priceDelay);
    /// Hides all parts with an animation. The countdown continues.
    void fold();
    /// Stops counting, shrinks the clock away and removes itself.
    void dismiss();

private:
    void createClock();
    void createPrice();
    void refresh();
    void alignPrice();
    void removeTweens();

    Ref<ChestData> chest_;
    Callback<> onTimeUp_;
    TimerId timer_ = 0;
    std::optional<std::int32_t> lastTimeoutValue_; // the remaining time at the last refresh
    std::optional<double> lastCashValueWidth_; // the price label's width when it was last centred

    Ref<Image> timerBg_, cashIcon_;
    Ref<ClockTimerView> clockTimerView_;
    Ref<XTextField> cashTitleLabel_, cashValueLabel_;
};
