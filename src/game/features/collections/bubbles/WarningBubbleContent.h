// The bubble page that asks for confirmation before every copy of a customizer is burnt.
#pragma once
#include "game/features/collections/bubbles/BubbleContentBase.h"

class WarningBubbleContent : public BubbleContentBase {
public:
    WarningBubbleContent() : BubbleContentBase(true) { }

protected:
    void initialize() override;
    /// Replaces the card's header with the warning.
    void draw() override;
    void handler_closeOrTooltipButtonTriggered() override { dispatchEvent(EVENT_BACK, true); }

private:
    void onYes();

    Ref<XTextField> questionLabel_;
};
