// The page of the card overlay's speech bubble that sells the missing half of a customizer set.
#pragma once
#include "game/features/collections/bubbles/BubbleContentBase.h"

class Card3DFlipView;
class CustomizerSet;
class DoubleTitlesButtonContent;

class SetPurchaseBubbleContent : public BubbleContentBase {
public:
    SetPurchaseBubbleContent();
    ~SetPurchaseBubbleContent() override;

    /// Returns the cash price of the missing half, or 999 if there is no such half.
    int getPrice() const;
    Button* buyButton() const { return buyButton_; }

protected:
    void initialize() override;
    void draw() override;
    void commitHeader() override;
    /// Called by the header's close button. Returns to the bubble's previous page.
    void handler_closeOrTooltipButtonTriggered() override { dispatchEvent(EVENT_BACK); }

private:
    const CustomizerSet* set() const;
    void onBuy();

    Ref<DoubleTitlesButtonContent> buyFace_;
    Ref<Button> buyButton_;
    Ref<Card3DFlipView> flipView_;
};
