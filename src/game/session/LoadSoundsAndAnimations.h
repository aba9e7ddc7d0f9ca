// Loads the effects while the player is in the lobby already.
#pragma once
#include "game/core/CommandBase.h"

class LoadSoundsAndAnimations : public CommandBase {
protected:
    void startExecution() override;
};
