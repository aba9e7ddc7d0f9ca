// The content of DustOverlay's speech bubble: offers to exchange dust for a super chest (protocol::SUPER).
#pragma once
#include "runtime/controls/Button.h"

class PageRewardPrizeDisplay;
class XTextField;

/// Dispatches COMPLETE when the chest's dialog has closed.
class DustBubbleContent : public Control {
public:
    /// Asks the overlay to close, after the dust has been exchanged for a chest.
    static constexpr EventType<> CLOSE{"close"};

    DustBubbleContent();
    ~DustBubbleContent() override;

    Button* exchangeButton() const { return exchangeButton_; }

protected:
    void initialize() override;
    void draw() override;

private:
    void onExchange();

    Ref<XTextField> priceLabel_;
    Ref<PageRewardPrizeDisplay> priceDisplay_;
    Ref<Button> exchangeButton_;
};
