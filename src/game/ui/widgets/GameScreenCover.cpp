#include "game/ui/widgets/GameScreenCover.h"

#include "game/features/round/GameScreen.h"
#include "game/ui/ResizeUtils.h"
#include "runtime/display/Stage.h"

GameScreenCover::GameScreenCover(double blackoutAlpha, double tweenTime, Ref<View> content)
    : blackout_(addChild(make<Blackout>(blackoutAlpha, tweenTime))), content_(addChild(std::move(content)))
{
    blackout_->ignoreTopLevel = true;
}

void GameScreenCover::stageChanged(bool shown)
{
    if (shown)
        resize();
}

void GameScreenCover::resize()
{
    if (!stage())
        return;
    blackout_->resize();
    ResizeUtils::resize(content_);
    content_->setPosition(stage()->stageWidth() / 2, stage()->stageHeight() / 2);
}

View* GameScreenCover::frontLayer()
{
    const GameScreen* screen = GameScreen::current();
    return screen ? screen->frontLayer() : nullptr;
}
