// One ranking row of the leaderboard dialog.
#pragma once
#include "runtime/controls/ListItemRenderer.h"

class LeaderboardAvatar;
class MultiCharsLabel;
class XTextField;

// The results screen has a row class of the same name.
namespace leaderboardDialogClasses {

/// Its data is a LiveEventLeaderboardPosition.
class LeaderboardItemRenderer : public ListItemRenderer {
public:
    // Design pixels
    static constexpr double ITEM_WIDTH = 738, ITEM_HEIGHT = 81;
    static constexpr double AVATAR_WIDTH = 74, AVATAR_HEIGHT = 74;

    LeaderboardItemRenderer();
    ~LeaderboardItemRenderer() override;

    void setData(Ref<Object> data) override;
    void dispose() override;

protected:
    void initialize() override;
    void draw() override;

private:
    void commitData();

    /// Contains the icon for 1st, 2nd or 3rd place, or for the gold, silver or bronze league. A league is a range of
    /// ranks that share the same rewards. Empty for all other ranks.
    Ref<View> rankMarker_;
    Ref<View> playerMarker_; // on the player's own row
    Ref<LeaderboardAvatar> avatar_;
    Ref<XTextField> rank_, level_, score_;
    Ref<MultiCharsLabel> name_;
};

}
