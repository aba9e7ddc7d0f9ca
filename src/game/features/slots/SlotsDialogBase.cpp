#include "game/features/slots/SlotsDialogBase.h"

#include "game/Game.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/UIConstructor.h"

namespace {

constexpr double CLOSE_BUTTON_Y = 50;
// How far the close button's touch area, which is wider than the cross, reaches beyond the stage
constexpr double CLOSE_BUTTON_OVERHANG = 40, CLOSE_BUTTON_OVERHANG_NOTCH = 30;

}

SlotsDialogBase::SlotsDialogBase() : closeButton_(UIConstructor::dialogCloseButton())
{
    setSize(WIDTH * pxScale(), HEIGHT * pxScale());
}

double SlotsDialogBase::baseScale() const
{
    return layoutHelper()->independentScaleFromEtalonMin();
}

void SlotsDialogBase::initialize()
{
    addChild(backdrop_);
    closeButton_->addEventListener(TRIGGERED, {this, [this] {
        playClick();
        close();
    }});
    Game::addEventListener(Game::STAGE_RESIZE, {this, [this] { invalidate(SIZE); }});
}

void SlotsDialogBase::draw()
{
    if (isInvalid(SIZE))
        resize();
    if (std::exchange(isShowing_, false))
        appear();
}

Rect SlotsDialogBase::stageArea() const
{
    // The extra unit on each side covers the rounding of the dialog's position.
    const double width = (layoutHelper()->stageWidth() + 2) / scale();
    const double height = (layoutHelper()->stageHeight() + 2) / scale();
    return {(ownWidth() - width) / 2, (ownHeight() - height) / 2, width, height};
}

void SlotsDialogBase::resize()
{
    const Rect area = stageArea();
    backdrop_->setPosition(area.x, area.y);
    backdrop_->setSize(area.width, area.height);
    const double overhang = layoutHelper()->isIPhoneX() ? CLOSE_BUTTON_OVERHANG_NOTCH : CLOSE_BUTTON_OVERHANG;
    closeButton_->setPosition(area.x + area.width - closeButton_->pivotX() + overhang * pxScale(),
        area.y + CLOSE_BUTTON_Y * pxScale());
}

// The pivot moves, so that a resize meanwhile can still set the position.
void SlotsDialogBase::slideBackdropIn(double seconds)
{
    backdrop_->setAlpha(0);
    backdrop_->setPivotY(stageArea().height);
    animationClock.tween(backdrop_, seconds, Ease::out).to(PIVOT_Y, 0).to(ALPHA, 1);
}

void SlotsDialogBase::playClick()
{
    SoundManager::instance()->playSfx(
        SoundAsset::ButtonClick(), 0, 0, SoundAsset::DEFAULT_BUTTON_CLICK_VOLUME, 0, true);
}
