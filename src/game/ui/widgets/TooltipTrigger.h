// A touch area that shows a tooltip while pressed.
#pragma once
#include "game/ui/widgets/Tooltip.h"
#include "runtime/controls/Button.h"

class TooltipTrigger : public Button {
public:
    /// Invisible and of the given size, unless `useButtonBehavior` makes it use its button skins.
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
