// A spinner that covers the game screen while the player has to wait, such as for a payment.
#pragma once
#include "game/ui/widgets/GameScreenCover.h"

class LoadingWheel : public GameScreenCover {
public:
    LoadingWheel();

    /// Shows the single instance above the game screen. Returns null on other screens.
    static LoadingWheel* show() { return showOne<LoadingWheel>(); }
    static void removeIfAny() { removeOne<LoadingWheel>(); }
};
