// An offer's former price, struck through.
#pragma once
#include "runtime/display/View.h"

class Quad;
class XTextField;

/// Centred on its origin, and invisible until tweenShow().
class OldPriceView : public View {
public:
    explicit OldPriceView(double oldPrice);

    /// Returns the full width, even before tweenShow().
    double expectWidth() const { return expectWidth_; }
    void tweenShow(double delay = 0);

private:
    XTextField* addLabel(std::string text);

    Ref<XTextField> wasLabel_, priceLabel_;
    Ref<Quad> slashMask_; // widens to reveal the line through the price
    double expectWidth_ = 0;
};
