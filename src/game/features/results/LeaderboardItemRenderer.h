// One row of the leaderboard that the results show: rank, picture, name and score of a player.
#pragma once
#include "runtime/controls/ListItemRenderer.h"

class LeaderboardAvatar;
class MultiCharsLabel;
class XTextField;

/// Shows a LiveEventLeaderboardPosition, and nothing as long as that is hidden.
class LeaderboardItemRenderer : public ListItemRenderer {
public:
    // Pixels of the large pictures
    static constexpr double ITEM_WIDTH = 626;
    static constexpr double ITEM_HEIGHT = 77;
    static constexpr double AVATAR_WIDTH = 70;

    LeaderboardItemRenderer();
    ~LeaderboardItemRenderer() override;

    void setData(Ref<Object> data) override;

    /// Fades in, after so many seconds.
    void appearHiddenRenderer(double delay = 0);

protected:
    void initialize() override;
    void draw() override;
    virtual Ref<View> createBackground() const;

private:
    void onPositionChange();

    Ref<View> content_;
    Ref<LeaderboardAvatar> avatar_;
    Ref<MultiCharsLabel> name_;
    Ref<XTextField> score_, rank_;
};
