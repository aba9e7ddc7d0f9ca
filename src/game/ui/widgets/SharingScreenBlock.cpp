#include "game/ui/widgets/SharingScreenBlock.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/widgets/XTextField.h"

namespace {

Ref<View> title()
{
    auto text = make<XTextField>(std::trunc(200 * pxScale()), std::trunc(100 * pxScale()),
        XTextFieldStyle::getChateaudeGarage(20), "Sharing...");
    text->centerPivot();
    return text;
}

}

SharingScreenBlock::SharingScreenBlock(bool skipTween) : GameScreenCover(0.9, skipTween ? 0 : 0.3, title())
{
    blackout()->addEventListener(COMPLETE, {this, [this] { dispatchEvent(COMPLETE); }});
}
