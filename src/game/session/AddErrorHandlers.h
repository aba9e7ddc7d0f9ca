// From now on the game hears of the errors that nobody caught.
#pragma once
#include "game/core/CommandBase.h"

class AddErrorHandlers : public CommandBase {
protected:
    void startExecution() override;
};
