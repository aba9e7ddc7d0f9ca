#include "game/features/store/cash/CashStoreContent.h"

#include "game/GameManager.h"
#include "game/features/store/cash/CashStorePlaque.h"
#include "game/features/store/storeViews.h"
#include "game/store/StoreData.h"

using namespace storeViews;

CashStoreContent::CashStoreContent(double animationDelay)
{
    constexpr int columns = 3;
    addPanel(this, "store/grey_background_white_frame", {0, 0, TAB_WIDTH, TAB_HEIGHT});
    const auto plaques = make<View>();
    const auto& items = gameManager()->storeData()->cashItems();
    for (int index = 0; index < std::min(int(items.size()), 2 * columns); ++index) {
        const int column = index % columns;
        const bool topRow = index < columns;
        CashStoreItem* item = items[std::size_t(index)];
        if (!item->isForSale())
            continue;
        CashStorePlaque* plaque = topRow
            ? plaques->addChild<CashStorePlaque>(make<SmallBlueItem>(item, index))
            : plaques->addChild<CashStorePlaque>(make<BigBlueItem>(item, index));
        place(plaque, 26 + 295 * column, topRow ? 13 : 250);
        plaque->animateAppearance(animationDelay + (topRow ? 0.1 : 0.25) + 0.05 * column);
    }
    callAfter(animationDelay, {this, [this, plaques] { addChild(plaques); }});
}
