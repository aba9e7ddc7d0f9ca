// Shows how long an x2 power-up will keep doubling a card's rewards. Two fuses at the top of the card burn inwards and
// reach the card's title image when the time is up.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/Image.h"

class AnimationContainer;
class GameCard;

/// While the timer is shown, its views are children of the card.
class GameCardX2Progress : public Object {
public:
    explicit GameCardX2Progress(GameCard* card);

    /// Redoes the layout after the card's size has changed.
    void refresh();
    void show(double delay = 0, double showTweenTime = 0.2);
    void hide();
    /// Sets the remaining fraction of the time. Ignored during the show animation.
    void setPosition(double position);

    // Used only by the tweens of show(); other code calls setPosition(). These are the vertical scale, half the width
    // of the gap for the title, and the length of the fuses as a fraction.
    double showScaleY() const { return showScaleY_; }
    void setShowScaleY(double scale);
    double centerShiftX() const { return centerShiftX_; }
    void setCenterShiftX(double shift);
    double progressPosition() const { return progressPosition_; }
    void setProgressPosition(double position);

private:
    struct Side {
        double direction; // -1 for the left side
        Ref<Image> background, bar;
        Ref<AnimationContainer> fuse;
    };

    Side makeSide(double direction);
    void place();

    Weak<GameCard> card_;
    std::vector<Side> sides_; // empty while hidden
    double centerX_ = 0;
    double amplitude_ = 0; // the length of a full fuse
    double showScaleY_ = 1;
    double centerShiftX_ = 0;
    double progressPosition_ = 0;
    bool showing_ = false;
};
