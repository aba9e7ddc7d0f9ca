// From now on the game hears of the errors that nobody caught.
#pragma once
#include "game/commands/CommandBase.h"

class AddErrorHandlers : public CommandBase {
protected:
    void startExecution() override;
};
