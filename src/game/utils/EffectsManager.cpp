#include "game/utils/EffectsManager.h"

#include "game/place.h"
#include "game/textStyles.h"
#include "game/utils/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Stage.h"

void EffectsManager::showScreenText(const std::string& text)
{
    Stage* stage = gameManager()->stage();
    if (!stage || text.empty())
        return;
    const double y = stage->stageHeight() / 2;
    Label* label = placeText(stage, text, boardText(44 * pxScale(), 0xff0000), stage->stageWidth() / 2, y);
    animationClock.tween(label, 1.5, Ease::out)
        .to(Y, label->y() - 100 * pxScale())
        .onComplete({label, &View::destroy});
}
