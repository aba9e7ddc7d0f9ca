// The content of the card overlay's speech bubble. Shows one page at a time and switches between the pages. One page
// offers to use a customizer, for example, and another one to burn copies of a card.
#pragma once
#include "game/features/collections/bubbles/BubbleContentBase.h"

/// Dispatches BubbleContentBase::CLOSE, which closes the overlay, after copies of the card have been burnt.
class InventoryBubbleContent : public Control {
public:
    /// Dispatched when one page replaces another.
    static constexpr EventType<> EVENT_CHANGE_CONTENT{"EVENT_CHANGE_CONTENT"};

    ICardData* card() const { return card_; }
    /// A different card starts on its first page; the same card stays on the current one.
    void setCard(Ref<ICardData> card);

    /// The current page.
    BubblePage contentClass() const { return contentClass_; }
    /// Switches to another page.
    void setContentClass(BubblePage page);

protected:
    void draw() override;

private:
    void addPage();
    void onBack();

    Ref<ICardData> card_;
    BubblePage contentClass_ = BubblePage::select;
    BubblePage shownClass_ = BubblePage::select; // the type of `page_`
    Ref<BubbleContentBase> page_;
};
