// The stars of the loading screen. Whoever taps the game's name holds them up for a moment, and some keys steer them.
#pragma once
#include "game/session/loading/StarItem.h"
#include "runtime/display/View.h"

struct Key;

class StarsBackground : public View {
public:
    /// `starsVelocity` is how far the field comes in each frame.
    StarsBackground(int quantity, double starsVelocity);

    /// One frame further
    void advance();
    /// Enough of it makes them fly back, until a second has passed.
    void holdUp();

    /// How far the next frame brings the field.
    double velocity() const { return starsVelocity_ + starsVelocityDiv_; }

    const std::vector<StarItem>& stars() const { return stars_; }

protected:
    void stageChanged(bool shown) override;
    void paint(Painter& painter, const Pen& pen) const override;

private:
    void onKey(const Key& key);

    std::vector<StarItem> stars_;
    double starsPosition_ = 100'000; // so that they are everywhere from the first frame on
    double starsVelocity_;
    double starsVelocityDiv_ = 0; // never above 0
    std::int64_t lastLogoTouchTime_ = 0; // milliseconds of the process
};
