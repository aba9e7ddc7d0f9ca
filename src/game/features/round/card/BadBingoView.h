// The shutter that covers a card after a false bingo claim. It reopens when its timer runs out; without a
// timer it stays closed for the rest of the round.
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
    /// Changes the shutter's width after the screen has changed between phone and tablet.
    void refreshLayout();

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
    bool isOpening_ = false;
};
