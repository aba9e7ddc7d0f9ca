// The content of DustOverlay's speech bubble: offers to exchange dust for a super chest (protocol::SUPER).
#pragma once
#include "runtime/controls/Button.h"

class PageRewardPrizeDisplay;
class XTextField;

/// The exchange button takes the dust and opens the chest in a dialog. When that dialog has closed, this view
/// dispatches View::COMPLETE.
class DustBubbleContent : public Control {
public:
    /// Dispatched as soon as the player has paid the dust. The overlay then hides itself and this view.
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
