#include "game/ui/widgets/LoadingWheel.h"

#include "game/assets/MovieClipAsset.h"
#include "game/core/LayoutHelper.h"

namespace {

/// Creates the spinner, or an empty view if the animations have not been loaded.
Ref<View> spinner()
{
    const Ref<GAFClipWrapper> clip = MovieClipAsset::PackBase()->getFromPool("loading_white", true);
    if (!clip)
        return make<View>();
    clip->setFramesPerSecond(24);
    clip->setPivot(42 * pxScale(), 42 * pxScale());
    clip->play();
    clip->joinClock();
    return clip;
}

}

LoadingWheel::LoadingWheel() : GameScreenCover(0.8, 0.3, spinner()) { }
