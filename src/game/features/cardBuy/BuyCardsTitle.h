// The heading above the cards on sale: a prompt, or what the player is waiting for.
#pragma once
#include "game/ui/widgets/XTextField.h"

/// The pivot is at the centre.
class BuyCardsTitle : public View {
public:
    BuyCardsTitle();

    /// `timer` is the changing part, such as a countdown. It follows the title in yellow.
    void setText(const std::string& title, const std::string& timer = "");
    const std::string& title() const { return titleLabel_->text(); }
    std::string timer() const { return timerLabel_ ? timerLabel_->text() : ""; }

    /// Centres the text in an area of this width, in stage units, and sets the scale of the text.
    void setLayout(double width, double labelScale);

private:
    void align();

    Ref<XTextField> titleLabel_;
    Ref<XTextField> timerLabel_; // null without a timer text
    double width_ = 0;
};
