// The back face of a quest card: the offer to skip the quest for cash, or a random image on the daily card.
#pragma once
#include "runtime/controls/Control.h"

class AnimationContainer;
class Button;
class Image;
class ImageAsset;
class QuestBase;
class XButton;
class XTextField;

/// Its owner, QuestRenderer3DContainer, flips the card.
class QuestSkipRenderer : public Control {
public:
    /// `randomImageMode` is for the daily card: a random image replaces the offer, and `quest` may be null.
    /// `buttonsActionCallback` is called when the player presses a button on this face. The owner then flips the daily
    /// card back to its front. Other cards flip back after a timeout, which the owner restarts at each button press.
    QuestSkipRenderer(QuestBase* quest, Callback<> buttonsActionCallback, bool randomImageMode = false);
    ~QuestSkipRenderer() override;

    /// Plays the card's exit after its quest was skipped.
    void showSkipTweens(double delay, Callback<> onComplete);
    void colorBg(Color color);
    /// In random image mode, also makes QuestModel choose a different image for the next flip.
    void dispose() override;

    /// Called when the player taps this face beside the buttons. The owner sets a callback that flips the card back.
    Callback<> backgroundTriggeredCallback;

protected:
    void initialize() override;

private:
    enum class State { asking, confirming };

    void addSkipOffer();
    void addButton();
    void showSkipPrice();
    void onSkipButton();
    void onNoButton();
    void onBackgroundTap();
    bool checkCash();
    void enterState(State state);
    void addNoButton();
    void fadeOutNoButton();

    void showImage(const ImageAsset* asset);
    void swingImage();
    void onBackButton();

    const Ref<QuestBase> quest_;
    const Callback<> buttonsActionCallback_;
    const bool randomImageMode_;
    State state_ = State::asking;
    std::int64_t creationTime_ = 0; // uptime in milliseconds; the daily card ignores taps just after it

    Ref<Image> backgroundColored_, panel_, image_;
    Ref<XTextField> label_;
    Ref<AnimationContainer> cat_;
    Ref<Button> skipButton_;
    Weak<XButton> noButton_;
};
