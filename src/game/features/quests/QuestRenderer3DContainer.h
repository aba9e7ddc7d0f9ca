// A quest card: holds its front and back faces and flips between them on a tap. The daily quest's card only
// wobbles on a tap, and flips after several quick ones.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class QuestRenderer;
class QuestSkipRenderer;
class QuestsScreen;

class QuestRenderer3DContainer : public View {
public:
    /// `backStateAvailable` means that the back face offers to skip the quest. It is false for the daily
    /// quest, whose back face shows a random image.
    QuestRenderer3DContainer(
        QuestsScreen* questsScreen, Ref<QuestRenderer> questRenderer, bool backStateAvailable = true);
    ~QuestRenderer3DContainer() override;

    QuestRenderer* questRenderer() const { return questRenderer_; }
    /// The back face, for the daily quest too. Null while the front is shown.
    QuestSkipRenderer* questSkipRenderer() const { return questSkipRenderer_; }
    /// True from the start of a turn to the back until the start of a turn to the front.
    bool isBackState() const { return isBackState_; }
    bool backStateAvailable() const { return backStateAvailable_; }
    /// Whether the card is animating or shows the skip offer. While this is true for any card, no new
    /// cat appears on the screen (see QuestCatsController).
    bool isInAction() const;

    /// Flips the card to its front.
    void showFrontState();
    /// Cancels the automatic flip to the front, which follows some seconds after a flip to the back.
    void cleanDelayedShowFrontState();
    /// Wobbles the daily card after a tap ("cick" means wobble here). Quick taps increase the amplitude;
    /// after several wobbles at the maximum, the card flips to the image on its back.
    void tweenCick();
    /// Marks the card as leaving and disables touches, which would interrupt its exit.
    void markLeaving();

private:
    void onFrontTap();
    void showBackState(double firstHalfTime);
    void changeViewToBack();
    void changeViewToFront();
    /// Starts or restarts the delay before the automatic flip to the front.
    void resetDelayedShowFrontState();
    void stopMoving();
    void decayAmplitude();

    const Weak<QuestsScreen> questsScreen_;
    const Ref<QuestRenderer> questRenderer_;
    Ref<QuestSkipRenderer> questSkipRenderer_;
    const bool backStateAvailable_;
    bool isBackState_ = false;
    ClockId delayedShowFrontStateId_ = 0;
    double cickAmplitude_ = 10; // of the wobble, in degrees
    int cickMaxCount_ = 0; // wobbles at the maximum amplitude
};
