// The page of the card overlay's speech bubble that asks for confirmation before the last copies of a customizer are
// burnt.
#pragma once
#include "game/features/collections/bubbles/BubbleContentBase.h"

/// The header has a close button, which does the same as the NO button.
class WarningBubbleContent : public BubbleContentBase {
public:
    WarningBubbleContent() : BubbleContentBase(true) { }

protected:
    void initialize() override;
    /// Doesn't call the base class: the header shows "WARNING!" instead of the card's name.
    void draw() override;
    /// Called by the close button and the NO button. Returns to the page that offers to burn copies.
    void handler_closeOrTooltipButtonTriggered() override { dispatchEvent(EVENT_BACK, true); }

private:
    void onYes();

    Ref<XTextField> questionLabel_;
};
