// The tournament's leaderboard. It loads rows page by page, starting at the player's rank or at first place. It also
// shows the player's league (a range of ranks that share the same rewards).
#pragma once
#include "game/models/tournament/LeaderboardPages.h"
#include "game/ui/dialogs/BaseDialog.h"
#include "runtime/core/Clock.h"

class AnimationContainer;
class LeagueRewards;
class List;
class ToggleButton;

class LeaderboardDialog : public BaseDialog {
public:
    LeaderboardDialog();
    ~LeaderboardDialog() override;

    void resize() override;

protected:
    void initialize() override;
    void stageChanged(bool shown) override;

private:
    void createTopStrip();
    void createList();
    void createBottomStrip();

    void switchModeButton_changeHandler();
    void list_scrollHandler();
    void infoButton_triggeredHandler();

    void requestFirstPage();
    /// Disables switchModeButton_ until the request is answered or times out, and calls sendRequest().
    void requestLeaderboards(LeaderboardPages::Range range);
    /// Sends the request and starts its timeout.
    void sendRequest(LeaderboardPages::Range range);
    void setRequestInProgress(bool inProgress);
    void onRequestTimeout();
    /// Whether the reply answers a request from before the last use of switchModeButton_.
    bool isForOtherMode(const protocol::LiveEventLeaderboardsOkMessage& reply) const;
    void liveEventLeaderboardsOkEventHandler(const protocol::LiveEventLeaderboardsOkMessage& reply);
    void scrollToPlayer();
    void adjustListScroll(int scrollDiff); // by this number of rows

    void updatePlayerInfo();
    void updateTime();

    Ref<LeaderboardPages> pages_ = make<LeaderboardPages>();
    LeaderboardPages::Range requested_;
    bool requestInProgress_ = false;
    bool centerOnPlayer_ = false;
    bool hasTimedOut_ = false; // a reply may then belong to an earlier request
    ClockId timeout_ = 0;
    std::int64_t secondsShown_ = -1; // by the countdown

    Ref<View> leaderboardView_, topStrip_, bottomStrip_, rewardsInfo_;
    Ref<ToggleButton> switchModeButton_; // switches between the player's rank and first place
    Ref<XTextField> rankValue_, league_, leagueDescription_, countdown_;
    Ref<LeagueRewards> leagueRewards_;
    Ref<List> list_;
    Ref<AnimationContainer> loadingAnimation_;
};
