#include "game/screens/lobbyScreenClasses/LobbyLogo.h"

#include "game/assets/AtlasAsset.h"
#include "game/utils/LayoutHelper.h"

LobbyLogo::LobbyLogo()
    : fire_(addChild(make<AnimationContainer>(MovieClipAsset::PackBase(), true)))
    , letters_(addChild(make<Image>(AtlasAsset::CommonAtlas()->getTexture("logo_static"))))
{
    setTouchable(false);
    fire_->setPosition(-18 * pxScale(), -76 * pxScale());
}

void LobbyLogo::stageChanged(bool shown)
{
    View::stageChanged(shown);
    if (shown)
        fire_->playTimeline("logo_fire", true, true, 24);
    else
        fire_->stop();
}
