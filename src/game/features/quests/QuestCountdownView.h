// The plaque with the clock and the remaining time on a quest card.
#pragma once
#include "runtime/core/Timers.h"
#include "runtime/display/Image.h"

class XTextField;

/// Starts collapsed; tweenAppear() opens it.
class QuestCountdownView : public View {
public:
    QuestCountdownView();

    /// The delay is in seconds.
    void tweenAppear(double delay);
    /// Counts down to `finishTime`, in seconds of server time. A time in the past shows zero.
    void start(std::int64_t finishTime);
    /// Changes the end of the running countdown.
    void setFinishTime(std::int64_t finishTime) { finishTime_ = finishTime; }
    void stop();
    /// Stops the countdown and hides the clock and the text, leaving only the background plaque.
    void hideClock();

    Image* plaque() const { return timerLabelBg_; }
    const std::string& text() const;

private:
    void evaluate();
    void updateTime(std::int64_t seconds, bool turnHand);
    void centerText(double shift);

    Ref<Image> timerLabelBg_, timerBg_, timerArrow_; // the plaque, the clock and its hand
    Ref<XTextField> timerLabel_;
    std::int64_t finishTime_ = 0;
    TimerId timer_ = 0;
    std::optional<std::int64_t> lastTimeoutValue_;
    std::optional<double> lastTimerLabelWidth_;
};
