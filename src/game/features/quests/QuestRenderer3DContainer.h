// A quest card: holds its two faces and turns between them. The daily card wobbles instead of turning at once.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class QuestRenderer;
class QuestSkipRenderer;
class QuestsScreen;

class QuestRenderer3DContainer : public View {
public:
    /// Without `backStateAvailable` the card has the picture back in place of the skip offer.
    QuestRenderer3DContainer(
        QuestsScreen* questsScreen, Ref<QuestRenderer> questRenderer, bool backStateAvailable = true);
    ~QuestRenderer3DContainer() override;

    QuestRenderer* questRenderer() const { return questRenderer_; }
    /// Null while the front is shown.
    QuestSkipRenderer* questSkipRenderer() const { return questSkipRenderer_; }
    /// True from the start of a turn to the back until the start of a turn to the front.
    bool isBackState() const { return isBackState_; }
    bool backStateAvailable() const { return backStateAvailable_; }
    /// Whether the card is busy in a way that keeps the cats away.
    bool isInAction() const;

    void showFrontState();
    void cleanDelayedShowFrontState();
    /// One wobble of the daily card; enough hard ones turn it to its picture back.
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
