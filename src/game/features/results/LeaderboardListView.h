// The leaderboard after a round. It runs past under the player from his old place to his new one.
#pragma once
#include "game/features/results/LeaderboardMove.h"
#include "runtime/controls/Control.h"
#include "runtime/core/Clock.h"

class AnimationContainer;
class List;
class PlayerLeaderboardItemRenderer;

/// It may be told to move, or to be done with it, before it knows the player's places.
class LeaderboardListView : public Control {
public:
    /// The first callback is told true when the player's row lands with a thump, the second that there is nothing more
    /// to skip. The size is that of the stage.
    LeaderboardListView(
        Callback<bool> tweenCompleteFunction, Callback<> hideSkipFunction, int baseWidth, int baseHeight);
    ~LeaderboardListView() override;

    /// A wheel turns as long as there is none. Only the first one counts.
    void setData(const std::optional<protocol::LiveEventScoreUpdateOkMessage>& scoreUpdate);
    void animate();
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
    void revealSuccessor();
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

    // How far the rows are shaken apart
    double spread() const { return spread_; }
    void setSpread(double spread);

    Callback<bool> tweenComplete_;
    Callback<> hideSkip_;
    std::optional<LeaderboardMove> move_; // once the player's places are known
    bool needToLaunchAnimation_ = false;
    bool skipAnimation_ = false;
    bool animating_ = false;
    double spread_ = 0;
    ClockId watchDogHideSkipId_ = 0;
    Ref<List> list_;
    Ref<PlayerLeaderboardItemRenderer> playerPlaque_;
    Ref<AnimationContainer> preloader_;
};
