#include "game/ui/bars/ResourceBar.h"

#include "game/core/LayoutHelper.h"
#include "game/models/offers/SaleType.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/core/Clock.h"

namespace {

const XButtonStyle& plusStyle(std::string_view saleType)
{
    return SaleType::anySaleActive(saleType) ? XButtonStyle::BarPlusSaleButtonStyle
                                             : XButtonStyle::BarPlusButtonStyle;
}

}

ResourceBar::ResourceBar(
    std::string_view iconTexture, std::uint32_t criticalValue, bool hidePlusButton, std::string_view saleType)
    : base_(UIConstructor::icon("bars/base"))
    , icon_(UIConstructor::icon(iconTexture))
    , plusButton_(make<XButton>(plusStyle(saleType)))
    , label_(make<XTextField>(
          110 * pxScale(), 50 * pxScale(), XTextFieldStyle::ResourceBarRedTextFieldStyle, "0"))
    , criticalValue_(criticalValue)
{
    label_->setTouchable(false);
    label_->setShrinkToFit(true);
    for (const auto& part : {base_, icon_}) {
        part->setHandCursor(true);
        plusButton_->addReactDisplayObject(part);
    }
    layOut(hidePlusButton);
}

void ResourceBar::layOut(bool hidePlusButton)
{
    const double width = base_->width(), height = base_->height();
    addChild(base_);
    addChild(label_)->centerPivot();
    label_->setPosition(0.445 * width, 0.54 * height);
    addChild(icon_)->centerPivot();
    icon_->setPosition(width - 44 * pxScale() + icon_->width() / 2, height / 2);
    plusButton_->centerPivot();
    plusButton_->setPosition(
        -15 * pxScale() + plusButton_->width() / 2, -14 * pxScale() + plusButton_->height() / 2);
    if (!hidePlusButton)
        addChild(plusButton_);
}

void ResourceBar::setValue(std::uint32_t value)
{
    label_->setNumValue(value);
    updateStyle();
}

void ResourceBar::setNewValue(std::uint32_t newValue, bool animate, double delay)
{
    if (newValue == targetValue_)
        return;
    const std::int64_t change = std::int64_t(newValue) - targetValue_;
    const double duration = getAnimationDuration(change);
    targetValue_ = newValue;
    stopCounting();
    if (!animate)
        return setValue(newValue);
    label_->animateToValue(newValue, duration, delay).onUpdate({this, &ResourceBar::updateStyle});
    if (change > 0)
        pulse(duration);
}

void ResourceBar::stopCounting()
{
    animationClock.removeTweens(label_);
    EffectsManager::removeJump(icon_);
    EffectsManager::removeJump(label_);
}

void ResourceBar::pulse(double duration)
{
    const int pulses = int(std::max(5.0, duration / 0.11));
    EffectsManager::jump(
        icon_, {.count = pulses, .maxScale = 1.4, .timeIn = 0.07, .timeOut = 0.04, .brightness = 1.8});
    EffectsManager::jump(
        label_, {.count = pulses, .maxScale = 1.3, .timeIn = 0.07, .timeOut = 0.04, .brightness = 2.8});
}

double ResourceBar::getAnimationDuration(std::int64_t count) const
{
    if (count >= 100)
        return 1.8;
    return count >= 10 ? 1 : 0.5;
}

std::uint32_t ResourceBar::withoutReserved(std::int64_t count, std::int64_t reserved)
{
    return std::uint32_t(std::max<std::int64_t>(count - reserved, 0));
}

void ResourceBar::updateStyle()
{
    label_->setTextStyle(value() <= criticalValue_ ? XTextFieldStyle::ResourceBarRedTextFieldStyle
                                                   : XTextFieldStyle::ResourceBarTextFieldStyle);
}
