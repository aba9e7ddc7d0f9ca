// The play area of a scratch card: the grid, the foil over it and the messages on top. It plays one card at a time.
#pragma once
#include "game/features/scratchCard/ItemLayer.h"
#include "game/features/scratchCard/MessageContainer.h"
#include "game/features/scratchCard/ScratchLayer.h"

class ScratchCardBody : public Control {
public:
    static constexpr int SHOW_PROMPT_LIMIT = 3;
    /// A touch has begun on the foil at this point of the stage, whether or not a card is in play.
    static constexpr EventType<Point> FOIL_TRIGGERED{"triggered"};
    /// The foil is cleared and a win is credited.
    static constexpr EventType<> SCRATCH_FINISHED{"scratchFinished"};
    /// The result has been presented.
    static constexpr EventType<> FINISHED{"finished"};

    explicit ScratchCardBody(Texture scratchOffTexture);

    const Texture& scratchOffTexture() const { return foil_->scratchLayerTexture(); }
    void setScratchOffTexture(Texture texture) { foil_->setScratchLayerTexture(std::move(texture)); }
    bool noTutorial() const { return noTutorial_; }
    void setNoTutorial(bool noTutorial) { noTutorial_ = noTutorial; }
    /// A disabled body takes no touches.
    void setIsEnabled(bool enabled) { setTouchable(enabled); }

    void startGame(ScratchResult* result);
    /// Automatically scratches off the foil of the card passed to the last startGame().
    void autoScratch();
    /// Reveals the card in play at once.
    void finishScratch();

    void showInvitation();
    void showPromptIfNeeded();

private:
    enum class State { none, stateInProgress, stateWaitingForInvitation };

    void onFoilTouch(const Touches& touches);
    void beginScratching();
    void onFoilCleared();
    void presentLoss();
    void presentWin();
    Tween<ScratchLayer>& restoreFoil();
    void endGame();
    /// Schedules a step of the presentation, which the next game cancels.
    void schedule(double seconds, Callback<> step);

    Ref<ItemLayer> grid_;
    Ref<ScratchLayer> foil_;
    Ref<scratchCard::MessageContainer> messages_ = make<scratchCard::MessageContainer>();
    Ref<ScratchResult> result_;
    std::vector<ClockId> pendingSteps_;
    State state_ = State::none;
    bool noTutorial_ = false;
    bool isStarting_ = false; // the foil is still fading in for the new card
};
