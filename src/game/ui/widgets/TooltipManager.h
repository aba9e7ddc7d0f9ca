// Shows one tooltip at a time beside its anchor, above everything else on the stage.
#pragma once
#include "game/ui/widgets/Tooltip.h"
#include "runtime/core/shared.h"

class TooltipManager : public Object {
public:
    static TooltipManager* getInstance() { return shared<TooltipManager>(); }

    /// Replaces the current tooltip. `align` is the side of the anchor on which the new one appears, and
    /// `anchorShift` moves it from there, in stage units.
    void showTooltip(View* anchor, std::string content, Tooltip::Align align = Tooltip::Align::top,
        Point anchorShift = {});
    /// Does nothing if the current tooltip belongs to another anchor.
    void removeTooltip(const View* anchor);

private:
    void place();
    void keepOnStage(double x); // `x` is where the tooltip points
    void popAway();

    Weak<Tooltip> current_;
};
