#include "game/controls/LoadingWheel.h"

LoadingWheel* LoadingWheel::show()
{
    return nullptr; // there is no game screen yet
}

void LoadingWheel::removeIfAny() { }
