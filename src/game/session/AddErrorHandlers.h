// Installs Game::uncaughtErrorHandler(), which logs uncaught errors and reports them to the server. Executed once, when
// the program starts.
#pragma once
#include "game/core/CommandBase.h"

class AddErrorHandlers : public CommandBase {
protected:
    void startExecution() override;
};
