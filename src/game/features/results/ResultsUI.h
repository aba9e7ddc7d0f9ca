// What a round has brought the player, and where that takes him in the tournament.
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

/// A banner that shows one thing after the other, and then waits for the player. With NEXT it slides up to show the
/// leaderboard, and with another one it closes.
class ResultsUI : public Control {
public:
    enum class State {
        STATE_NONE,
        STATE_RESULTS,
        STATE_LEADERBOARD,
        STATE_TO_LOBBY,
    };
    using enum State;

    /// A developer looks at results that nobody has played.
    static inline Resettable<bool> DEBUG_MODE{false};

    /// Who made it is asked to hide the round beneath it, then to show the lobby, then to take it away.
    ResultsUI(GameScreen* gameScreen, RoundResults results, Callback<> hideGameUICallback,
        Callback<> showLobbyUICallback, Callback<> removeCallback);
    ~ResultsUI() override;

    State state() const { return state_; }
    void setState(State state);

protected:
    void initialize() override;
    void draw() override;

private:
    void makeUpResults();
    void createCounters();
    void createRewards();

    void layOut();
    void layOutResults();
    void layOutRewards();
    void layOutLeaderboard();

    void tweensAppear();
    void showRank();
    void showRewards();
    void showChest();
    void tweensNewLevel();
    void strikeBehindTitle();

    void tweensToLeaderboard();
    void createLeaderboard();
    void removeResults();
    void tweensDisappear();
    void showWhiteBgEffect();
    void jumpBg(bool jumpLeaderboardTitle);
    void shakeBackground(std::string_view type) const;

    void handler_nextButtonClick();
    void handler_skipButtonClick(bool pressed);
    void liveEventScoreUpdateOkEventHandler(const protocol::LiveEventScoreUpdateOkMessage& message);

    State state_ = STATE_NONE;
    Weak<GameScreen> gameScreen_;
    RoundResults results_;
    ResultsSummary summary_;
    Callback<> hideGameUI_, showLobbyUI_, remove_;
    bool isHiding_ = false;
    int levelTitleStarsShineId_ = 0; // 0 is none

    Ref<Quad> fadeScreen_;
    Ref<Image> background_;
    Ref<View> container_; // with all that follows

    // Until the leaderboard is there
    Ref<StarTitle> resultsTitle_;
    Ref<AnimatedResultsView> resultsRankView_, resultsPointsView_;
    Ref<XPAnimatedProgressBar> xpBar_;

    Ref<StarTitle> rewardsTitle_;
    Ref<Quad> rewardsBg_;
    Ref<ChestAwardView> chestView_;
    Ref<PlayerValueView> cashView_, energyView_;
    Ref<XTextField> bingosLabel_;
    Ref<XButton> nextButton_;
    Ref<View> blurStrike_, whiteBg_;

    // From then on
    Ref<StarTitle> leaderboardTitle_;
    Ref<LeaderboardListView> leaderboardList_;
    Ref<XButton> skipButton_;
};
