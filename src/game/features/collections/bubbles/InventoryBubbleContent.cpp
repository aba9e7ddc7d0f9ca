#include "game/features/collections/bubbles/InventoryBubbleContent.h"

#include "game/features/collections/bubbles/ExchangeBubbleContent.h"
#include "game/features/collections/bubbles/WarningBubbleContent.h"
#include "game/features/inventory/bubbles/SelectBubbleContent.h"
#include "game/features/inventory/bubbles/SetPurchaseBubbleContent.h"

namespace {

Ref<BubbleContentBase> createPage(BubblePage page)
{
    switch (page) {
    case BubblePage::exchange:
        return make<ExchangeBubbleContent>();
    case BubblePage::warning:
        return make<WarningBubbleContent>();
    case BubblePage::setPurchase:
        return make<SetPurchaseBubbleContent>();
    default:
        return make<SelectBubbleContent>();
    }
}

}

void InventoryBubbleContent::setCard(Ref<ICardData> card)
{
    invalidate(DATA);
    if (card == card_)
        return;
    card_ = std::move(card);
    contentClass_ = card_ ? card_->baseBubbleContentClass() : BubblePage::select;
}

void InventoryBubbleContent::setContentClass(BubblePage page)
{
    if (page == contentClass_)
        return;
    contentClass_ = page;
    invalidate(DATA);
    validate();
}

void InventoryBubbleContent::draw()
{
    if (!isInvalid(DATA))
        return;
    if (page_ && shownClass_ != contentClass_) {
        std::exchange(page_, nullptr)->destroy();
        dispatchEvent(EVENT_CHANGE_CONTENT);
    }
    if (!page_)
        addPage();
    page_->setCard(card_);
}

void InventoryBubbleContent::addPage()
{
    using Page = BubbleContentBase;
    shownClass_ = contentClass_;
    page_ = addChild(createPage(contentClass_));
    setSizeInternal(page_->width(), page_->height());
    for (const auto& [event, next] : {std::pair{Page::EVENT_SHOW_BURN_CONTENT, BubblePage::exchange},
             {Page::EVENT_SHOW_SET_PURCHASE_CONTENT, BubblePage::setPurchase},
             {Page::EVENT_SHOW_WARNING_CONTENT, BubblePage::warning}})
        page_->addEventListener(event, {this, [this, next] { setContentClass(next); }});
    page_->addEventListener(Page::EVENT_BACK, {this, &InventoryBubbleContent::onBack});
    page_->addEventListener(Page::EVENT_BURN, {this, [this] { dispatchEvent(Page::CLOSE); }});
}

void InventoryBubbleContent::onBack()
{
    setContentClass(shownClass_ == BubblePage::warning ? BubblePage::exchange : BubblePage::select);
}
