// Explains what lies below it while it is pressed.
#pragma once
#include "game/ui/widgets/Tooltip.h"
#include "runtime/controls/Button.h"

class TooltipTrigger : public Button {
public:
    /// Invisible and of that size, unless it is to wear the skins that it is given as a button.
    TooltipTrigger(double triggerWidth, double triggerHeight, std::string text,
        Tooltip::Align align = Tooltip::Align::top, Point anchorShift = {}, bool useButtonBehavior = false);

    /// Read whenever it is pressed.
    std::string text;
    Tooltip::Align align;
    Point anchorShift;

protected:
    void stateChanged() override;
    void stageChanged(bool shown) override;

private:
    void showTooltip(bool shown);

    bool showing_ = false;
};
