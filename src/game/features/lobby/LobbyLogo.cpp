#include "game/features/lobby/LobbyLogo.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/designPixels.h"

LobbyLogo::LobbyLogo(const ImageAsset* extraImage, Point shift)
    : fire_(addChild(make<AnimationContainer>(MovieClipAsset::PackBase(), true)))
    , letters_(addChild(make<Image>(commonTexture("logo_static"))))
{
    setTouchable(false);
    fire_->setPosition(-18 * pxScale(), -76 * pxScale());
    if (!extraImage || !extraImage->loaded())
        return;
    extraImage_ = addChild(make<Image>(extraImage->texture()));
    place(extraImage_, shift);
}

double LobbyLogo::depth() const
{
    const double extra = extraImage_ ? extraImage_->y() + extraImage_->height() : 0;
    return std::max(letters_->height(), extra) * std::abs(scaleY());
}

void LobbyLogo::stageChanged(bool shown)
{
    View::stageChanged(shown);
    if (shown)
        fire_->playTimeline("logo_fire", true, true, 24);
    else
        fire_->stop();
}
