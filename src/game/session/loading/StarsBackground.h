// The loading screen's star field. Tapping the logo slows the stars briefly. The keys Q and A make them faster and
// slower, and the arrow keys shift them.
#pragma once
#include "game/session/loading/StarItem.h"
#include "runtime/display/View.h"

struct Key;

class StarsBackground : public View {
public:
    /// The stars move by `starsVelocity` stage units per frame.
    StarsBackground(int quantity, double starsVelocity);

    /// Advances by one frame.
    void advance();
    /// Slows the stars for a second. Repeated calls add up and can make the stars fly backwards.
    void slowDown();

    /// The current velocity, in stage units per frame.
    double velocity() const { return starsVelocity_ + starsVelocityDiv_; }

    const std::vector<StarItem>& stars() const { return stars_; }

protected:
    void stageChanged(bool shown) override;
    void paint(Painter& painter, const Pen& pen) const override;

private:
    void onKey(const Key& key);

    std::vector<StarItem> stars_;
    double starsPosition_ = 100'000; // high at first, so that the stars are already spread out
    double starsVelocity_;
    double starsVelocityDiv_ = 0; // added to the velocity by slowDown(); never above 0
    std::int64_t lastLogoTouchTime_ = 0; // uptime in milliseconds
};
