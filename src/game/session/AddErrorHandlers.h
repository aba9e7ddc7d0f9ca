// Installs the handler for uncaught errors.
#pragma once
#include "game/core/CommandBase.h"

class AddErrorHandlers : public CommandBase {
protected:
    void startExecution() override;
};
