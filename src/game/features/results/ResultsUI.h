// The results screen: the player's rewards for a round and their new tournament rank.
#pragma once
#include "game/features/results/ResultsSummary.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Control.h"
#include "runtime/core/Resettable.h"

class AnimatedResultsView;
class ChestAwardView;
class GameScreen;
class Image;
class LeaderboardListView;
class PlayerValueView;
class Quad;
class StarTitle;
class XButton;
class XPAnimatedProgressBar;

/// Shows a banner with two pages. The first page reveals the results one after the other. The NEXT button then scrolls
/// to the second page, the tournament's leaderboard. NEXT on that page closes the view. If the tournament ended during
/// the round, there is no second page.
class ResultsUI : public Control {
public:
    enum class State {
        STATE_NONE,
        STATE_RESULTS,
        STATE_LEADERBOARD,
        STATE_TO_LOBBY,
    };
    using enum State;

    /// Debug switch: shows generated results without a played round.
    static inline Resettable<bool> DEBUG_MODE{false};

    /// `hideGameUICallback` hides the round. It is called while the opening banner covers the whole screen. When the
    /// view closes, `showLobbyUICallback` shows the lobby and then `removeCallback` removes this view.
    ResultsUI(GameScreen* gameScreen, RoundResults results, Callback<> hideGameUICallback,
        Callback<> showLobbyUICallback, Callback<> removeCallback);
    ~ResultsUI() override;

    State state() const { return state_; }
    /// Plays the transition to the new state. STATE_RESULTS starts the first page, STATE_TO_LOBBY closes the view.
    void setState(State state);

protected:
    void initialize() override;
    void draw() override;

private:
    void generateDebugResults();
    void createCounters();
    void createRewards();

    void layOut();
    void layOutResults();
    void layOutRewards();
    void layOutLeaderboard();

    void tweensAppear();
    void showRank();
    void showRewards();
    void tweensNewLevel();
    /// Flashes a streak of light behind the rewards title.
    void strikeBehindTitle();

    void tweensToLeaderboard();
    void createLeaderboard();
    void removeResults();
    void tweensDisappear();
    /// Flashes a white shape behind the NEXT button.
    void showWhiteBgEffect();
    /// Briefly widens the background. `jumpLeaderboardTitle` also makes the leaderboard's title jump.
    void jumpBg(bool jumpLeaderboardTitle);
    /// `type` is one of the ResizeUtils shake types.
    void shakeBackground(std::string_view type) const;

    void handler_nextButtonClick();
    /// Replaces SKIP by NEXT. `pressed` is false if the leaderboard's animation has ended by itself.
    void handler_skipButtonClick(bool pressed);
    void liveEventScoreUpdateOkEventHandler(const protocol::LiveEventScoreUpdateOkMessage& message);

    State state_ = STATE_NONE;
    Weak<GameScreen> gameScreen_;
    RoundResults results_;
    ResultsSummary summary_;
    Callback<> hideGameUI_, showLobbyUI_, remove_;
    bool isHiding_ = false;
    int levelTitleStarsShineId_ = 0; // the running star effect of a level-up; 0 if none

    Ref<Quad> fadeScreen_;
    Ref<Image> background_;
    Ref<Image> titleTrim_, rewardsTrim_, rewardsLight_, rewardsBulbs_; // ornaments on the background
    Ref<View> container_; // the parent of all views below

    // Results page
    Ref<StarTitle> resultsTitle_;
    Ref<AnimatedResultsView> resultsRankView_, resultsPointsView_;
    Ref<XPAnimatedProgressBar> xpBar_;

    Ref<StarTitle> rewardsTitle_;
    Ref<Quad> rewardsBg_;
    Ref<ChestAwardView> chestView_;
    Ref<PlayerValueView> cashView_, energyView_; // the cash and the power-ups won
    Ref<XTextField> bingosLabel_;
    Ref<XButton> nextButton_;
    Ref<View> blurStrike_, whiteBg_; // the flashes behind the rewards title and the NEXT button

    // Leaderboard page
    Ref<StarTitle> leaderboardTitle_;
    Ref<LeaderboardListView> leaderboardList_;
    Ref<XButton> skipButton_; // skips the leaderboard's animation
};
