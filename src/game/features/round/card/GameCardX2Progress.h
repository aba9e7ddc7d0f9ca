// The fuse at the top of a doubled card: it burns from both sides towards the title, which it reaches when the time is
// over.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/Image.h"

class AnimationContainer;
class GameCard;

/// Puts its views into the card, as long as it is shown.
class GameCardX2Progress : public Object {
public:
    explicit GameCardX2Progress(GameCard* card);

    /// The card has another size.
    void refresh();
    void show(double delay = 0, double showTweenTime = 0.2);
    void hide();
    /// The part of the time that is left. Without effect while the fuse appears.
    void setPosition(double position);

    // What moves while it appears: how high it is, the gap left for the title, and how long the fuse is.
    double showScaleY() const { return showScaleY_; }
    void setShowScaleY(double scale);
    double centerShiftX() const { return centerShiftX_; }
    void setCenterShiftX(double shift);
    double progressPosition() const { return progressPosition_; }
    void setProgressPosition(double position);

private:
    struct Side {
        double direction; // -1 is the left one
        Ref<Image> background, bar;
        Ref<AnimationContainer> fuse;
    };

    Side makeSide(double direction);
    void place();

    Weak<GameCard> card_;
    std::vector<Side> sides_; // none while it is hidden
    double centerX_ = 0;
    double amplitude_ = 0;
    double showScaleY_ = 1;
    double centerShiftX_ = 0;
    double progressPosition_ = 0;
    bool showing_ = false;
};
