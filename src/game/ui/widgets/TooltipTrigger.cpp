#include "game/ui/widgets/TooltipTrigger.h"

#include "game/ui/widgets/TooltipManager.h"
#include "runtime/display/Quad.h"

TooltipTrigger::TooltipTrigger(double triggerWidth, double triggerHeight, std::string text,
    Tooltip::Align align, Point anchorShift, bool useButtonBehavior)
    : text(std::move(text)), align(align), anchorShift(anchorShift)
{
    setHandCursor(true);
    if (useButtonBehavior)
        return;
    auto area = make<Quad>(triggerWidth, triggerHeight);
    area->setAlpha(0);
    setSkin(std::move(area));
}

void TooltipTrigger::stateChanged()
{
    showTooltip(state() == ButtonState::down);
}

void TooltipTrigger::stageChanged(bool shown)
{
    Button::stageChanged(shown);
    if (!shown)
        showTooltip(false);
}

void TooltipTrigger::showTooltip(bool shown)
{
    if (shown == std::exchange(showing_, shown))
        return;
    if (shown)
        TooltipManager::getInstance()->showTooltip(this, text, align, anchorShift);
    else
        TooltipManager::getInstance()->removeTooltip(this);
}
