#include "game/features/devtools/DeviceFrame.h"

#include "game/Game.h"
#include "game/assets/ImageAsset.h"
#include "runtime/display/Image.h"
#include "runtime/display/Stage.h"

using Notch = LayoutHelper::Notch;

DeviceFrame::DeviceFrame() : asset_(make<ImageAsset>("x_background.png"))
{
    Game::addEventListener(Game::STAGE_RESIZE, {this, &DeviceFrame::fit});
}

DeviceFrame::~DeviceFrame() = default;

void DeviceFrame::next()
{
    notch_ = notch_ == Notch::none ? Notch::right : notch_ == Notch::right ? Notch::left : Notch::none;
    layoutHelper()->setNotchPreview(notch_);
    if (image_)
        fit();
    else if (notch_ != Notch::none)
        asset_->load({this, &DeviceFrame::onLoaded});
    Game::dispatchEvent(Game::EVENT_ORIENTATION_CHANGED);
}

void DeviceFrame::onLoaded()
{
    image_ = make<Image>(asset_->texture());
    image_->setTouchable(false);
    fit();
}

void DeviceFrame::fit()
{
    if (!image_)
        return;
    if (notch_ == Notch::none)
        return image_->removeFromParent();
    Stage* stage = gameManager()->stage();
    stage->addChild(image_);
    const double scale = stage->stageWidth() / image_->texture().width();
    const bool mirrored = notch_ == Notch::left;
    image_->setScaleX(mirrored ? -scale : scale);
    image_->setScaleY(scale);
    image_->setX(mirrored ? stage->stageWidth() : 0);
}
