// The bar at the foot of the lobby: it fills until the next cash bonus is due, and then a tap takes it.
#pragma once
#include "runtime/controls/Button.h"
#include "runtime/core/Resettable.h"
#include "runtime/core/Timers.h"

class CashBonusFill;

/// Not to be seen while the server gives no such bonus.
class CashBonusProgress : public View {
public:
    /// For developers: the bonus can be taken at any time, and is soon due again.
    static inline Resettable<bool> DEBUG_MODE{false};

    CashBonusProgress();
    ~CashBonusProgress() override;

    /// Of the frame, whatever else is shown.
    double width() const override { return progressButton_->width() * std::abs(scaleX()); }
    double height() const override { return progressButton_->height() * std::abs(scaleY()); }

    void dispose() override;

private:
    void init();
    void handleTimer();
    void startTimer();

    void showCountdown(std::int64_t milliseconds);
    void alignTimerLabel();
    void showReady();
    void changeTimerLabelToReady();
    void stopReady();

    void takeBonus();
    void grantPrizes();
    void remind();
    void playParticleEffect();
    void debugSoonDueAgain();

    Ref<CashBonusFill> fill_;
    Ref<Button> progressButton_;
    Ref<Label> timerLabel_;
    TimerId timer_ = 0;
    double oldTimerLabelX_ = 0;
};
