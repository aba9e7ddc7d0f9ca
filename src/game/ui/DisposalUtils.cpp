#include "game/ui/DisposalUtils.h"

#include "runtime/display/View.h"

void DisposalUtils::destroy(View* container)
{
    while (container && !container->children().empty()) {
        const Ref<View> child = container->children().front();
        child->removeFromParent(); // first, so that it receives the removal event
        child->dispose();
        child->destroy();
    }
}
