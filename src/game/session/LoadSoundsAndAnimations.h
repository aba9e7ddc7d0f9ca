// Starts loading the sound effects in the background once the player is in the lobby.
#pragma once
#include "game/core/CommandBase.h"

class LoadSoundsAndAnimations : public CommandBase {
protected:
    void startExecution() override;
};
