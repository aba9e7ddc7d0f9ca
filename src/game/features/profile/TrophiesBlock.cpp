/*
 * Shows the trophies in a row that scrolls only sideways. The list of pages is built once, when
 * the panel is initialized. The entrance animation changes the layout's padding and gap, not the
 * single items.
 */
#include "game/features/profile/TrophiesBlock.h"

#include "game/GameManager.h"
#include "game/core/LayoutHelper.h"
#include "game/features/profile/TrophyRenderer.h"
#include "game/models/collections/CollectionsData.h"
#include "runtime/controls/List.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"

void TrophiesBlock::initialize()
{
    ProfilePanel::initialize();
    const double px = pxScale();
    const auto layout = make<Layout>(Layout::Direction::right);
    // The last value is the left padding. It starts at the panel's full width, which puts the
    // first trophy just beyond the right edge until the tween below reduces it to 42.
    layout->setPadding(0, 42 * px, 0, ownWidth());
    layout->setGap(160 * px);
    const auto list = addChild(make<List>(layout, [] { return make<TrophyRenderer>(); }));
    list->setSize(ownWidth(), 250 * px);
    list->setY(80 * px);
    list->setVerticalScrolling(false);
    list->setCollection(trophies());
    // Clips the trophies that are still outside the panel.
    setMask(make<Quad>(ownWidth(), ownHeight()));
    // The trophies slide in from the right while the gaps between them close.
    animationClock.tween(layout, 0.6, Ease::outBack).to(PADDING_LEFT, 42 * px).to(GAP, 18 * px).after(0.4);
    bumpTitle();
}

Ref<ListCollection> TrophiesBlock::trophies()
{
    ListCollection::Items pages;
    // Two passes keep the collections' order within each group: pages A (won), B (not won), C
    // (won) become A, C, B.
    for (const bool completed : {true, false})
        for (const Ref<Collection>& collection : gameManager()->collectionsData()->collectionList())
            for (const Ref<CollectionPage>& page : collection->pages())
                if (page->completed() == completed && !page->comingSoon())
                    pages.emplace_back(page);
    return make<ListCollection>(std::move(pages));
}
