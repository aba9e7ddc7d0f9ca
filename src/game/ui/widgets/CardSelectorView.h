// Four corner marks around the selected card.
#pragma once
#include "runtime/display/Image.h"

/// Its position is the card's centre.
class CardSelectorView : public View {
public:
    enum class State {
        STATE_HIDE,
        STATE_SHOW,
        STATE_SHOW_INSTANT,
    };
    using enum State;

    /// Takes the card's size in stage units. The marks are visible at once, unless `state` is STATE_HIDE.
    CardSelectorView(double width, double height, State state = STATE_HIDE);

    State state() const { return state_; }
    /// STATE_SHOW fades the marks in and STATE_HIDE fades them out, both with a short movement.
    /// Don't set STATE_SHOW_INSTANT here, as it doesn't make hidden marks visible. It is only for the constructor,
    /// where it does the same as STATE_SHOW.
    void setState(State state);
    /// Briefly moves the marks towards the card's centre and back.
    void jump() { moveCorners(10, 1, 1); }

private:
    struct Corner {
        Ref<Image> mark;
        Point home; // its position at rest
    };

    /// Moves the marks by `distance` design pixels towards the centre and then back to their rest positions.
    void moveCorners(double distance, double alphaOnTheWay, double alphaAtHome);

    std::array<Corner, 4> corners_;
    State state_;
};
