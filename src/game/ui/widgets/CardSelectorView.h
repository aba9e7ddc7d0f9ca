// Four corner marks around the selected card.
#pragma once
#include "runtime/display/Image.h"

/// Its position is the card's center.
class CardSelectorView : public View {
public:
    enum class State {
        STATE_HIDE,
        STATE_SHOW,
        STATE_SHOW_INSTANT,
    };
    using enum State;

    /// The card's size, in units of the stage.
    CardSelectorView(double width, double height, State state = STATE_HIDE);

    State state() const { return state_; }
    /// The marks close in on the card, or fly away from it. At once they only go to their places.
    void setState(State state);
    /// The marks dip towards the card.
    void jump() { moveCorners(10, 1, 1); }

private:
    struct Corner {
        Ref<Image> mark;
        Point home;
    };

    void moveCorners(double distance, double alphaOnTheWay, double alphaAtHome);

    std::array<Corner, 4> corners_;
    State state_;
};
