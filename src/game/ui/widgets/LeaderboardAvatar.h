// A player's avatar on a leaderboard, with one of five placeholders until it has loaded.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class LiveEventLeaderboardPosition;
class XImage;

/// Crops the avatar to a square.
class LeaderboardAvatar : public View {
public:
    /// `side` is in design pixels.
    explicit LeaderboardAvatar(double side);

    /// `index` is the row's position in its list and selects the placeholder. Loading is debounced, so rows
    /// that scroll past quickly request nothing.
    void show(const LiveEventLeaderboardPosition& position, int index);

private:
    void setAvatarImage();
    void alignAvatar();

    double side_;
    Ref<XImage> image_;
    std::string address_; // the avatar URL; may be empty
    std::int64_t lastLoadTime_;
    ClockId retryCall_ = 0;
};
