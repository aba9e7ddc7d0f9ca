// A quest card: holds its front and back faces and flips between them on a tap. The daily quest's card only
// wobbles, and flips after repeated taps.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class QuestRenderer;
class QuestSkipRenderer;
class QuestsScreen;

class QuestRenderer3DContainer : public View {
public:
    /// If `backStateAvailable` is false (the daily quest), the back face shows a random image instead of the
    /// offer to skip the quest.
    QuestRenderer3DContainer(
        QuestsScreen* questsScreen, Ref<QuestRenderer> questRenderer, bool backStateAvailable = true);
    ~QuestRenderer3DContainer() override;

    QuestRenderer* questRenderer() const { return questRenderer_; }
    /// Null while the front is shown.
    QuestSkipRenderer* questSkipRenderer() const { return questSkipRenderer_; }
    /// True from the start of a turn to the back until the start of a turn to the front.
    bool isBackState() const { return isBackState_; }
    bool backStateAvailable() const { return backStateAvailable_; }
    /// Whether the card is animating or shows the skip offer. No cat appears while this is true.
    bool isInAction() const;

    void showFrontState();
    void cleanDelayedShowFrontState();
    /// Wobbles the daily card after a tap. Quick taps increase the amplitude; after several wobbles at the
    /// maximum, the card flips to the image on its back.
    void tweenCick();
    /// Marks the card as leaving. It takes no more touches, which would interrupt its exit.
    void markLeaving();

private:
    void onFrontTap();
    void showBackState(double firstHalfTime);
    void changeViewToBack();
    void changeViewToFront();
    void resetDelayedShowFrontState();
    void stopMoving();
    void decayAmplitude();

    const Weak<QuestsScreen> questsScreen_;
    const Ref<QuestRenderer> questRenderer_;
    Ref<QuestSkipRenderer> questSkipRenderer_;
    const bool backStateAvailable_;
    bool isBackState_ = false;
    ClockId delayedShowFrontStateId_ = 0;
    double cickAmplitude_ = 10; // degrees
    int cickMaxCount_ = 0;
};
