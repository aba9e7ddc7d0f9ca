// The spinner that covers the game while it waits.
#pragma once
#include "game/controls/GameScreenCover.h"

class LoadingWheel : public GameScreenCover {
public:
    LoadingWheel();

    /// There is one at most, in front of the game screen; none elsewhere.
    static LoadingWheel* show() { return showOne<LoadingWheel>(); }
    static void removeIfAny() { removeOne<LoadingWheel>(); }
};
