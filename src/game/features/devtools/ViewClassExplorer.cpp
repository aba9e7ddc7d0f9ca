#include "game/features/devtools/ViewClassExplorer.h"

#include "game/GameManager.h"
#include "runtime/display/Stage.h"

namespace {

struct Explorer : Object {
    void onEnterFrame()
    {
        Stage* stage = gameManager()->stage();
        const Point pointer = stage->pointer();
        if (previous && previous->x == pointer.x && previous->y == pointer.y)
            return;
        previous = pointer;
        int depth = 0;
        for (const View* view = stage->hit(pointer); view; view = view->parent())
            std::printf("%*s %s [\"%s\" at %g, %g]\n", 2 * ++depth, "", view->className().c_str(),
                view->name().c_str(), view->x(), view->y());
        std::fflush(stdout);
    }

    bool active = false;
    std::optional<Point> previous;
};

}

bool ViewClassExplorer::isActive()
{
    return shared<Explorer>()->active;
}

void ViewClassExplorer::activate()
{
    if (!std::exchange(shared<Explorer>()->active, true))
        gameManager()->stage()->addEventListener(
            View::ENTER_FRAME, {shared<Explorer>(), &Explorer::onEnterFrame});
}

void ViewClassExplorer::deactivate()
{
    shared<Explorer>()->active = false;
    gameManager()->stage()->removeEventListener(
        View::ENTER_FRAME, {shared<Explorer>(), &Explorer::onEnterFrame});
}
