// The tutorial on the first visit to the quests screen: a spotlight highlights the objective, the reward and the
// progress on the daily quest's card in turn.
#pragma once
#include "game/ui/effects/AlphaMask.h"

/// Blocks all touches on the screen until it has removed itself. Coordinates are those of the quests screen.
class QuestsTutorialView : public View {
public:
    /// Darkens `area`, except for the spotlight. `cardCenter` is the centre of the daily quest's card. `onComplete`
    /// is called after the last step, but not after cancel().
    QuestsTutorialView(const Rect& area, Point cardCenter, Callback<> onComplete);

    bool isRunning() const { return running_; }
    /// Cancels the pending step and fades out.
    void cancel();

private:
    void showTutorNextStep();
    void moveHole(Point center, double width, double height, double seconds);

    const Rect area_;
    const Point cardCenter_;
    const Callback<> onComplete_;
    Ref<AlphaMask> alphaMask_;
    std::size_t tutorStep_ = 0;
    ClockId nextStepCall_ = 0;
    bool running_ = true;
};
