// Loads all sound effects in the background once the player is in the lobby. Despite the name, it loads no animations.
#pragma once
#include "game/core/CommandBase.h"

class LoadSoundsAndAnimations : public CommandBase {
protected:
    void startExecution() override;
};
