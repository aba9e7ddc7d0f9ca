#include "game/features/collections/CollectionContainer.h"

#include "game/core/LayoutHelper.h"
#include "game/features/collections/CollectionItemRenderer.h"
#include "game/features/collections/CollectionSetRenderer.h"
#include "game/models/collections/CollectionsData.h"
#include "game/ui/UIConstructor.h"
#include "runtime/controls/Button.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double RECENT_PAGE_TIME = 2;

}

CollectionContainer::CollectionContainer() : CardPagesView([] { return make<CollectionSetRenderer>(); }, 896)
{
}

void CollectionContainer::setCollection(Collection* collection)
{
    if (collection == collection_)
        return;
    collection_ = collection;
    invalidate(DATA);
}

void CollectionContainer::initialize()
{
    CardPagesView::initialize();
    infoButton_ = addChild(make<Button>(UIConstructor::icon("dialogs/leaderboard/info_switch_button")));
    infoButton_->setHandCursor(true);
    infoButton_->validate();
    infoButton_->setPosition(20 * pxScale(), (CONTROLS_Y - 10) * pxScale() - infoButton_->height() / 2);
    infoButton_->addEventListener(
        TRIGGERED, {this, [this] { dispatchEvent(SHOW_PAGE_PRIZE_OVERLAY, indicatedPage()); }});
}

Point CollectionContainer::getPrizeInfoButtonPoint() const
{
    return {infoButton_->x() + infoButton_->width() / 2, infoButton_->y()};
}

void CollectionContainer::draw()
{
    if (!isInvalid(DATA))
        return;
    if (pendingMove_) {
        animationClock.cancel(std::exchange(pendingMove_, 0));
        dispatchEvent(UNLOCK_INTERACTION);
    }
    if (collection_)
        showCollection();
    else
        setPages({});
    playControlsEntrance();
}

void CollectionContainer::showCollection()
{
    setPages({collection_->pages().begin(), collection_->pages().end()});
    for (CollectionPage* page : collection_->pages())
        if (ImageAsset* trophy = page->trophyImage())
            trophy->loadForParent({}, {}, this);

    CollectionPage* current = collection_->getCurrentPage();
    CollectionPage* recent = collection_->getRecentlyCollectedPageForCollectionsScreen();
    if (recent)
        recent->setNeedToShowInCollectionScreen(false);
    if (CollectionPage* first = recent ? recent : current) {
        scrollToPage(first, 0);
        queueNewCards(*first);
        gameManager()->collectionsData()->newCollectionItems().clear();
    }
    const double revealTime = startReveal();
    // Leaving the page earlier would cut its reveal short.
    if (recent && current)
        moveToPageLater(
            current, current == recent ? RECENT_PAGE_TIME : std::max(RECENT_PAGE_TIME, revealTime));
}

void CollectionContainer::queueNewCards(const CollectionPage& page)
{
    const auto& newItems = gameManager()->collectionsData()->newCollectionItems();
    const int count = std::min(int(page.items().size()), CardPageRenderer::SLOTS);
    for (int slot = 0; slot < count; ++slot) {
        CollectionItem* item = page.items()[std::size_t(slot)];
        if (std::ranges::count(newItems, item, &Ref<CollectionItem>::get) == 0)
            continue;
        auto copy = make<CollectionItemRenderer>();
        copy->setItem(item);
        queueReveal(std::move(copy), slot);
    }
}

void CollectionContainer::moveToPageLater(CollectionPage* page, double delay)
{
    dispatchEvent(LOCK_INTERACTION);
    pendingMove_ = animationClock.delayedCall(delay, {this, [this, page = Ref(page)] {
        pendingMove_ = 0;
        scrollToPage(page, PAGE_TURN_TIME);
        dispatchEvent(UNLOCK_INTERACTION);
    }});
}

CollectionPage* CollectionContainer::indicatedPage() const
{
    if (!collection_)
        return nullptr;
    const auto& pages = collection_->pages();
    return pages[std::min(std::size_t(pageIndicator()->selectedIndex()), pages.size() - 1)];
}

void CollectionContainer::updateButtons()
{
    CardPagesView::updateButtons();
    const CollectionPage* page = indicatedPage();
    infoButton_->setVisible(page && !page->comingSoon());
}
