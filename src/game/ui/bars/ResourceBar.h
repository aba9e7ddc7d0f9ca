// A bar with one of the player's balances, its icon, and a plus button to get more.
#pragma once
#include "game/ui/bars/IResourceBar.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/core/numbers.h"

class ResourceBar : public View, public IResourceBar {
public:
    /// The displayed number, which lags behind the balance during the counting animation.
    std::uint32_t value() const { return toUint32(label_->numValue()); }
    /// Shows the number without animation.
    virtual void setValue(std::uint32_t value);
    /// Counts to the value, and pulses if it has increased. With `animate` false, shows the value at once.
    void setNewValue(std::uint32_t newValue, bool animate = true, double delay = 0);

    /// Does nothing, because the bar follows the player's balance by itself: subclasses call setNewValue() whenever the
    /// balance changes.
    void animateToValue(std::uint32_t, double = 1, double = 0) override { }
    Rect getImageRect(const View* targetSpace) const override { return icon_->boundsIn(targetSpace); }

protected:
    /// The number is red at or below `criticalValue`. A bar without a plus button ignores taps. `saleType` is one of
    /// the constants in SaleType. Unless it is "no_sale", the plus button advertises a sale.
    ResourceBar(std::string_view iconTexture, std::uint32_t criticalValue, bool hidePlusButton,
        std::string_view saleType = "no_sale");

    /// Returns the duration in seconds of the counting animation for an increase of `count`.
    virtual double getAnimationDuration(std::int64_t count) const;

    /// Returns the balance minus the part reserved for pending reward animations.
    static std::uint32_t withoutReserved(std::int64_t count, std::int64_t reserved);

    XTextField* label() const { return label_; }
    Image* icon() const { return icon_; }

private:
    void layOut(bool hidePlusButton);
    void stopCounting();
    void pulse(double duration);
    void updateStyle();

    Ref<Image> base_, icon_;
    Ref<XButton> plusButton_;
    Ref<XTextField> label_;
    std::uint32_t criticalValue_;
    std::uint32_t targetValue_ = 0;
};
