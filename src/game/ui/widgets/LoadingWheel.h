// The spinner that covers the game while it waits.
#pragma once
#include "game/ui/widgets/GameScreenCover.h"

class LoadingWheel : public GameScreenCover {
public:
    LoadingWheel();

    /// There is one at most, in front of the game screen; none elsewhere.
    static LoadingWheel* show() { return showOne<LoadingWheel>(); }
    static void removeIfAny() { removeOne<LoadingWheel>(); }
};
