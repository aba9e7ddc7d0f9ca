// A row of the results leaderboard: a player's rank, avatar, name and score.
#pragma once
#include "runtime/controls/ListItemRenderer.h"

class LeaderboardAvatar;
class MultiCharsLabel;
class XTextField;

/// Its data is a LiveEventLeaderboardPosition. The row is blank while that object's hidden() returns true.
class LeaderboardItemRenderer : public ListItemRenderer {
public:
    // Design pixels (720p)
    static constexpr double ITEM_WIDTH = 626;
    static constexpr double ITEM_HEIGHT = 77;
    static constexpr double AVATAR_WIDTH = 70;

    LeaderboardItemRenderer();
    ~LeaderboardItemRenderer() override;

    void setData(Ref<Object> data) override;

    /// Fades in the contents of a row that was blank, after `delay` seconds. Call setHidden(false) on the data first.
    void appearHiddenRenderer(double delay = 0);

protected:
    void initialize() override;
    void draw() override;
    virtual Ref<View> createBackground() const;

private:
    void onPositionChange(); // called when the row's LiveEventLeaderboardPosition has changed

    Ref<View> content_;
    Ref<LeaderboardAvatar> avatar_;
    Ref<MultiCharsLabel> name_;
    Ref<XTextField> score_, rank_;
};
