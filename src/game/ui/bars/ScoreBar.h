// The bar with the player's tournament score and the leaderboards button.
#pragma once
#include "game/ui/bars/IResourceBar.h"
#include "game/ui/widgets/XButton.h"

class ScoreBar : public View, public IResourceBar {
public:
    ScoreBar();

    void setValue(std::uint32_t value) { label_->setNumValue(value); }
    void animateToValue(std::uint32_t newValue, double duration = 1, double delay = 0) override;
    Rect getImageRect(const View* targetSpace) const override { return chip_->boundsIn(targetSpace); }

private:
    void layOut();

    Ref<Image> base_, chip_; // the background and the icon
    Ref<XTextField> label_;
    Ref<XButton> button_;
};
