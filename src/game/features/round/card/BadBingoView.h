// Closes over a card after a false claim. With a timer it opens again, else it stays for the round.
#pragma once
#include "game/models/BadBingoPenalty.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Image.h"

class AnimationContainer;
class XTextField;

/// Its 0, 0 is the middle of the card. COMPLETE tells that it is open.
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
