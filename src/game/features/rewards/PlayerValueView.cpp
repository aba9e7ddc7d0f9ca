#include "game/features/rewards/PlayerValueView.h"

#include "game/assets/AtlasAsset.h"
#include "game/assets/SoundAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/core/Clock.h"

PlayerValueView::PlayerValueView(std::string_view icon, int iconShiftY, SoundAsset* soundAsset)
    : plate_(make<Image>(commonTexture("bars/base_frameless")))
    , icon_(make<Image>(commonTexture(icon)))
    , valueLabel_(make<XTextField>(0, 0, XTextFieldStyle::getChateaudeGarage(50)))
    , soundAsset_(soundAsset)
{
    addChild(plate_)->setPivotY(plate_->height() / 2);
    plate_->setScaleX(0);
    addChild(icon_)->centerPivot();
    icon_->setY(iconShiftY * pxScale());
    icon_->setScaleY(0);
    addChild(valueLabel_)->setX(105 * pxScale());
    valueLabel_->setScaleY(0);
}

void PlayerValueView::show(int value, double delay)
{
    setValue(value);
    animationClock.tween(icon_, 0.9, Ease::outElastic).to(SCALE_Y, 1).after(delay);
    animationClock.tween(plate_, 0.5, Ease::outBack)
        .to(SCALE_X, 1)
        .after(delay + 0.2)
        .onStart({this, &PlayerValueView::playSound});
    animationClock.tween(valueLabel_, 0.5, Ease::outBack).to(SCALE_Y, 1).after(delay + 0.4);
}

void PlayerValueView::playSound()
{
    if (soundAsset_)
        SoundManager::instance()->playSfx(soundAsset_);
}

void PlayerValueView::setValue(int value)
{
    valueLabel_->setNumValue(value);
    valueLabel_->centerPivot();
}

void PlayerValueView::showExtraValue(int value, int extraValue, double delay, bool animate)
{
    if (gameManager()->deactivated())
        return;
    removeExtraLabel();
    if (animate) {
        floatUp(extraValue, delay);
        return EffectsManager::turnOver(
            valueLabel_, delay + 0.75, 1.5, {this, [this, value] { setValue(value); }});
    }
    animationClock.removeTweens(valueLabel_);
    valueLabel_->setScale(1);
    setValue(value);
}

void PlayerValueView::floatUp(int extraValue, double delay)
{
    extraLabel_ = make<XTextField>(
        0, 0, XTextFieldStyle::getChateaudeGarage(52, 0xfdfe08), "+" + std::to_string(extraValue));
    extraLabel_->alignPivot(HAlign::left, VAlign::center);
    extraLabel_->setPosition(
        valueLabel_->x() + valueLabel_->textBounds().width / 2, valueLabel_->y() - 12 * pxScale());
    extraLabel_->setScale(std::min(1.0, (rightLimit_ - extraLabel_->x()) / extraLabel_->width()));
    extraLabel_->setAlpha(0);
    addChild(extraLabel_);
    // The high alpha target makes the label opaque almost at once.
    animationClock.tween(extraLabel_, 1, Ease::out)
        .to(Y, extraLabel_->y() - 18 * pxScale())
        .to(ALPHA, 10)
        .after(delay);
    animationClock.tween(extraLabel_, 0.15).to(ALPHA, 0).after(delay + 0.85);
}

void PlayerValueView::removeExtraLabel()
{
    if (extraLabel_)
        std::exchange(extraLabel_, nullptr)->destroy();
}
