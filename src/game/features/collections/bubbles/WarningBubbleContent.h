// The page of the card overlay's speech bubble that asks for confirmation before the last copies of a customizer are
// burnt.
#pragma once
#include "game/features/collections/bubbles/BubbleContentBase.h"

class WarningBubbleContent : public BubbleContentBase {
public:
    WarningBubbleContent() : BubbleContentBase(true) { }

protected:
    void initialize() override;
    /// Doesn't call the base class: the header shows "WARNING!" instead of the card's name.
    void draw() override;
    /// Also called by the NO button.
    void handler_closeOrTooltipButtonTriggered() override { dispatchEvent(EVENT_BACK, true); }

private:
    void onYes();

    Ref<XTextField> questionLabel_;
};
