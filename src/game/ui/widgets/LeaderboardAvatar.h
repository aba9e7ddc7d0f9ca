// The picture of a player on a leaderboard. Until it has come, one of five others stands in for it.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class LiveEventLeaderboardPosition;
class XImage;

/// A square that the picture fills, whatever its shape.
class LeaderboardAvatar : public View {
public:
    /// In pixels of the large pictures.
    explicit LeaderboardAvatar(double side);

    /// `index` is the row's place in its list. Rows that run past quickly ask for no pictures.
    void show(const LiveEventLeaderboardPosition& position, int index);

private:
    void setAvatarImage();
    void alignAvatar();

    double side_;
    Ref<XImage> picture_;
    std::string address_; // of the player's own picture; empty for none
    std::int64_t lastLoadTime_;
    ClockId laterCall_ = 0;
};
