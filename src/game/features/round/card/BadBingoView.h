// The shutter that covers a card after a false claim. It reopens if it has a timer, or else stays for the round.
#pragma once
#include "game/models/BadBingoPenalty.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Image.h"

class AnimationContainer;
class XTextField;

/// The origin is the centre of the card. Dispatches COMPLETE when it has reopened.
class BadBingoView : public View {
public:
    BadBingoView();

    /// Counts down to the end of the penalty.
    void startTimer(const BadBingoPenalty& penalty);
    bool hasTimer() const { return bool(timer_); }

private:
    void countDown();
    void showTime(std::int64_t now);
    void open();

    Ref<AnimationContainer> shutter_;
    Ref<View> countdown_;
    Ref<Image> clock_, clockHand_;
    Ref<XTextField> timer_;
    std::optional<BadBingoPenalty> penalty_;
    ClockId counting_ = 0;
};
