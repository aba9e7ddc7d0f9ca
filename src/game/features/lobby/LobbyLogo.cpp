#include "game/features/lobby/LobbyLogo.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"

LobbyLogo::LobbyLogo(const ImageAsset* extraImage, Point shift)
    : fire_(addChild(make<AnimationContainer>(MovieClipAsset::PackBase(), true)))
    , letters_(addChild(make<Image>(AtlasAsset::CommonAtlas()->getTexture("logo_static"))))
{
    setTouchable(false);
    fire_->setPosition(-18 * pxScale(), -76 * pxScale());
    if (!extraImage || !extraImage->loaded())
        return;
    extraImage_ = addChild(make<Image>(extraImage->texture()));
    extraImage_->setPosition(shift.x * pxScale(), shift.y * pxScale());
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
