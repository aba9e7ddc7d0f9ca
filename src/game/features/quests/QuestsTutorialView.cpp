#include "game/features/quests/QuestsTutorialView.h"

#include "game/features/quests/questCardParts.h"

using namespace questCard;

namespace {

struct Step {
    double y, width, height; // design pixels, from the card's centre
    double seconds;
};

constexpr Step STEPS[] = {{-99, 300, 110, 0.35}, {79, 300, 300, 0.3}, {240, 310, 72, 0.3}};
constexpr double FIRST_STEP_DELAY = 2.2, STEP_INTERVAL = 1.8, DARKNESS = 0.78;

}

QuestsTutorialView::QuestsTutorialView(const Rect& area, Point cardCenter, Callback<> onComplete)
    : area_(area), cardCenter_(cardCenter), onComplete_(std::move(onComplete))
{
    // The mask reaches far beyond the area, so that it covers a stage of any size.
    const double size = 5 * area.width;
    alphaMask_ = addChild(make<AlphaMask>(size / 2, size / 2, area.width, area.height, size, size));
    alphaMask_->setPosition((area.width - size) / 2, (area.height - size) / 2);
    setAlpha(0);
    onTouch(this, TouchPhase::ended, {this, [this] {
        if (tutorStep_ == 0 && running_)
            showTutorNextStep();
    }});
    nextStepCall_ =
        animationClock.delayedCall(FIRST_STEP_DELAY, {this, &QuestsTutorialView::showTutorNextStep});
}

void QuestsTutorialView::showTutorNextStep()
{
    if (tutorStep_ == std::size(STEPS)) {
        moveHole({area_.width / 2, area_.height / 2}, area_.width, area_.height, 0.3);
        cancel();
        return onComplete_();
    }
    if (tutorStep_ == 0)
        animationClock.tween(this, 0.35).to(ALPHA, DARKNESS);
    const Step& step = STEPS[tutorStep_++];
    moveHole({cardCenter_.x, cardCenter_.y + px(step.y)}, px(step.width), px(step.height), step.seconds);
    animationClock.cancel(nextStepCall_);
    nextStepCall_ = animationClock.delayedCall(STEP_INTERVAL, {this, &QuestsTutorialView::showTutorNextStep});
}

void QuestsTutorialView::moveHole(Point center, double width, double height, double seconds)
{
    alphaMask_->tween(center.x - alphaMask_->x(), center.y - alphaMask_->y(), width, height, false, seconds);
}

void QuestsTutorialView::cancel()
{
    running_ = false;
    animationClock.cancel(nextStepCall_);
    animationClock.removeTweens(this);
    animationClock.tween(this, 0.301).to(ALPHA, 0).onComplete({this, &View::destroy});
}
