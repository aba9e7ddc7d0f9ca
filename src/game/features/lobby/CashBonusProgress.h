// The bar at the bottom of the lobby. It fills until the next cash bonus is due; a tap then collects the bonus.
#pragma once
#include "runtime/controls/Button.h"
#include "runtime/core/Resettable.h"
#include "runtime/core/Timers.h"

class CashBonusFill;
class ParticleExplosion;

/// Hidden if the server offers no such bonus.
class CashBonusProgress : public View {
public:
    /// Debug switch: a tap collects the bonus even if it is not due yet, and the next one is due after six seconds.
    static inline Resettable<bool> DEBUG_MODE{false};

    CashBonusProgress();
    ~CashBonusProgress() override;

    /// The size of the bar's frame, without the effects around it.
    double width() const override { return progressButton_->width() * std::abs(scaleX()); }
    double height() const override { return progressButton_->height() * std::abs(scaleY()); }

    void dispose() override;

    /// Returns the burst of coins that a tap releases.
    static Ref<ParticleExplosion> createCoins();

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
    void scheduleNotification();
    void playParticleEffect();
    void debugSoonDueAgain();

    Ref<CashBonusFill> fill_;
    Ref<Button> progressButton_;
    Ref<Label> timerLabel_;
    TimerId timer_ = 0;
    double oldTimerLabelX_ = 0; // the label stays there while its text changes only slightly in width
};
