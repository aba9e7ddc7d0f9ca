// The leaderboard after a round. The player's row floats above the list while the list scrolls from their old
// rank to the new one.
#pragma once
#include "game/features/results/LeaderboardMove.h"
#include "runtime/controls/Control.h"
#include "runtime/core/Clock.h"

class AnimationContainer;
class List;
class PlayerLeaderboardItemRenderer;

/// animate() and skipAnimate() may be called before the data arrives.
class LeaderboardListView : public Control {
public:
    /// `tweenCompleteFunction` is called when the player's row lands with an impact that shakes the list. It is not
    /// called if the player's rank got worse, because the row then lands softly. Its bool is always true.
    /// `hideSkipFunction` is called when the results screen's SKIP button is no longer needed. The size is in stage
    /// units.
    LeaderboardListView(
        Callback<bool> tweenCompleteFunction, Callback<> hideSkipFunction, int baseWidth, int baseHeight);
    ~LeaderboardListView() override;

    /// Shows a spinner until there is data. Only the first update is used.
    void setData(const std::optional<protocol::LiveEventScoreUpdateOkMessage>& scoreUpdate);
    /// Starts to scroll.
    void animate();
    /// Shows the final state immediately.
    void skipAnimate();

protected:
    void stageChanged(bool shown) override;

private:
    void setShowPreloaderAnimation(bool show);
    void createPlaque();

    void launchAnimation();
    void movePlaque();
    void moveList();
    void blurList(double animateTime);
    void revealSuccessor(); // shows the row of the player who took over the old rank
    void playMoveSound(double animateTime);
    void stopMoveSound(double fadeTime);

    void complete();
    void shakeUIs(bool withStars);
    void burstStars(double x, double direction);
    void hideSkip();

    double rowHeight() const;
    double offsetOf(int index) const;
    double targetOffset() const;
    bool endsOnTop() const { return move_->playerPositionIndex == 0; }

    // The extra gap between the rows during the shake.
    double spread() const { return spread_; }
    void setSpread(double spread);

    Callback<bool> tweenComplete_;
    Callback<> hideSkip_;
    std::optional<LeaderboardMove> move_; // set once the player's ranks are known
    bool needToLaunchAnimation_ = false; // animate() was called before the data arrived
    bool skipAnimation_ = false;
    bool animating_ = false;
    double spread_ = 0;
    ClockId watchDogHideSkipId_ = 0; // hides the SKIP button if the animation takes too long
    Ref<List> list_;
    Ref<PlayerLeaderboardItemRenderer> playerPlaque_; // the player's row, which floats above the list
    Ref<AnimationContainer> preloader_;
};
