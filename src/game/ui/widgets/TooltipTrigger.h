// A touch area that shows a tooltip while pressed.
#pragma once
#include "game/ui/widgets/Tooltip.h"
#include "runtime/controls/Button.h"

class TooltipTrigger : public Button {
public:
    /// The touch area is invisible and has the given size. With `useButtonBehavior` the size is ignored, and the caller
    /// sets images as for any Button. `align` is the side of the touch area on which the tooltip appears. `anchorShift`
    /// moves the tooltip from there, in stage units.
    TooltipTrigger(double triggerWidth, double triggerHeight, std::string text,
        Tooltip::Align align = Tooltip::Align::top, Point anchorShift = {}, bool useButtonBehavior = false);

    // Changes take effect at the next press.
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
