#include "game/session/AddErrorHandlers.h"

#include "game/Game.h"
#include "runtime/core/guarded.h"

void AddErrorHandlers::startExecution()
{
    onUncaughtError = &Game::uncaughtErrorHandler;
    finish();
}
