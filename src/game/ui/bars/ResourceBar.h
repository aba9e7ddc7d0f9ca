// A plate with one of the player's counters, its icon, and a plus for more of it.
#pragma once
#include "game/ui/bars/IResourceBar.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/core/numbers.h"

class ResourceBar : public View, public IResourceBar {
public:
    /// The number shown, which lags behind while it counts.
    std::uint32_t value() const { return toUint32(label_->numValue()); }
    /// Shows a number at once.
    virtual void setValue(std::uint32_t value);
    /// Counts to it, and beats when it is more than before.
    void setNewValue(std::uint32_t newValue, bool animate = true, double delay = 0);

    /// Does nothing: the bar follows its counter by itself.
    void animateToValue(std::uint32_t, double = 1, double = 0) override { }
    Rect getImageRect(const View* targetSpace) const override { return icon_->boundsIn(targetSpace); }

protected:
    /// Up to the critical value the number is red. A bar whose plus button is hidden takes no taps.
    ResourceBar(std::string_view iconTexture, std::uint32_t criticalValue, bool hidePlusButton,
        std::string_view saleType = "no_sale");

    /// Seconds for counting up by so much.
    virtual double getAnimationDuration(std::int64_t count) const;

    /// What the bar shows of a balance while a part of it is still held back.
    static std::uint32_t withoutReserved(std::int64_t count, std::int64_t reserved);

    XTextField* label() const { return label_; }
    Image* icon() const { return icon_; }

private:
    void layOut(bool hidePlusButton);
    void stopCounting();
    void beat(double duration);
    void updateStyle();

    Ref<Image> base_, icon_;
    Ref<XButton> plusButton_;
    Ref<XTextField> label_;
    std::uint32_t criticalValue_;
    std::uint32_t targetValue_ = 0;
};
