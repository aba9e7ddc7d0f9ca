#include "game/screens/lobbyScreenClasses/LobbyItemDropsController.h"

#include "runtime/core/shared.h"

namespace {

struct Shown : Object {
    Weak<LobbyItemDropsController> controller;
};

}

LobbyItemDropsController* LobbyItemDropsController::current()
{
    return shared<Shown>()->controller;
}

void LobbyItemDropsController::setCurrent(LobbyItemDropsController* controller)
{
    shared<Shown>()->controller = controller;
}
