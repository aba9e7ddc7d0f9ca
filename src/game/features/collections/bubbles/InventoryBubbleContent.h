// The content of the card overlay's speech bubble. Shows one page at a time (see BubblePage) and switches
// between the pages.
#pragma once
#include "game/features/collections/bubbles/BubbleContentBase.h"

/// Dispatches BubbleContentBase::CLOSE, which closes the overlay, after copies of the card have been burnt.
class InventoryBubbleContent : public Control {
public:
    /// One page has replaced another.
    static constexpr EventType<> EVENT_CHANGE_CONTENT{"EVENT_CHANGE_CONTENT"};

    ICardData* card() const { return card_; }
    /// A different card starts on its first page; the same card stays on the current one.
    void setCard(Ref<ICardData> card);

    /// The current page.
    BubblePage contentClass() const { return contentClass_; }
    /// Switches to another page immediately.
    void setContentClass(BubblePage page);

protected:
    void draw() override;

private:
    void addPage();
    void onBack();

    Ref<ICardData> card_;
    BubblePage contentClass_ = BubblePage::select;
    BubblePage shownClass_ = BubblePage::select; // differs from contentClass_ until the next draw()
    Ref<BubbleContentBase> page_;
};
