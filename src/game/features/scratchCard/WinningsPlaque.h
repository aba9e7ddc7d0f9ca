// The plaque on the scratch card that wishes good luck and then shows the winnings.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Control.h"

class WinningsPlaque : public Control {
public:
    /// `baseColor` is the colour of the text.
    explicit WinningsPlaque(Color baseColor);

    Color baseColor() const { return label_->textStyle().fontColor; }
    void setBaseColor(Color color);
    const std::string& text() const { return label_->text(); }

    void showGoodLuck();
    /// Blinks the amount, or "TRY AGAIN" for null or a quantity of 0.
    void showWinnings(const CommodityItem* winnings);
    /// Hides the text. The empty plaque stays visible.
    void hideWinnings();

private:
    void show(std::string text, int fontSize);

    Ref<View> blinker_ = make<View>();
    Ref<XTextField> label_;
};
