// The play area of a scratch card: the grid, the foil over it and the messages on top. It plays one card at a time.
#pragma once
#include "game/features/scratchCard/ItemLayer.h"
#include "game/features/scratchCard/MessageContainer.h"
#include "game/features/scratchCard/ScratchLayer.h"

class ScratchCardBody : public Control {
public:
    static constexpr int SHOW_PROMPT_LIMIT = 3;
    /// Dispatched with the stage position when a touch begins on the foil, even if no card is in play.
    static constexpr EventType<Point> FOIL_TRIGGERED{"triggered"};
    /// Dispatched when the foil has been scratched off, whether the card wins or loses. A win is already credited.
    static constexpr EventType<> SCRATCH_FINISHED{"scratchFinished"};
    /// Dispatched when the animation of the win or loss has ended.
    static constexpr EventType<> FINISHED{"finished"};

    explicit ScratchCardBody(Texture scratchOffTexture);

    const Texture& scratchOffTexture() const { return foil_->scratchLayerTexture(); }
    void setScratchOffTexture(Texture texture) { foil_->setScratchLayerTexture(std::move(texture)); }
    /// If set, startGame() shows no message that explains how to win.
    bool noTutorial() const { return noTutorial_; }
    void setNoTutorial(bool noTutorial) { noTutorial_ = noTutorial; }
    /// A disabled body takes no touches.
    void setIsEnabled(bool enabled) { setTouchable(enabled); }

    /// Covers a newly bought card with foil and lets the player scratch it.
    void startGame(ScratchResult* result);
    /// Scratches the card in play automatically. Call it after startGame().
    void autoScratch();
    /// Reveals the card in play at once.
    void finishScratch();

    /// Shows the message that invites the player to play while waiting for the round.
    void showInvitation();
    /// Shows the message that tells the player to press the button to play, but only the first SHOW_PROMPT_LIMIT times
    /// on this device.
    void showPromptIfNeeded();

private:
    enum class State { none, stateInProgress, stateInvitationShown };

    void onFoilTouch(const Touches& touches);
    void beginScratching();
    void onFoilCleared();
    void presentLoss();
    void presentWin();
    Tween<ScratchLayer>& restoreFoil();
    void endGame();
    /// Schedules a step of the win or loss animation. Starting the next game cancels the step.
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
