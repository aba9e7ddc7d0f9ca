// The line above the cards for sale: what to do, or what the player is waiting for.
#pragma once
#include "game/ui/widgets/XTextField.h"

/// As wide as the panel, and turned about its middle.
class BuyCardsTitle : public View {
public:
    BuyCardsTitle();

    /// What changes, such as a countdown, stands behind the title in yellow.
    void setText(const std::string& title, const std::string& timer = "");
    const std::string& title() const { return titleLabel_->text(); }
    std::string timer() const { return timerLabel_ ? timerLabel_->text() : ""; }

    void setLayout(double width, double labelScale);

private:
    void align();

    Ref<XTextField> titleLabel_;
    Ref<XTextField> timerLabel_; // while it says something
    double width_ = 0;
};
