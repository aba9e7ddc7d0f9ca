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
    int index = 0;
    for (CashStoreItem* item : gameManager()->storeData()->cashItems()) {
        if (index == 2 * columns)
            break;
        if (!item->isForSale())
            continue;
        const int column = index % columns;
        const bool topRow = index < columns;
        CashStorePlaque* plaque = topRow
            ? plaques->addChild<CashStorePlaque>(make<SmallBlueItem>(item, index))
            : plaques->addChild<CashStorePlaque>(make<BigBlueItem>(item, index));
        place(plaque, 26 + 295 * column, topRow ? 13 : 250);
        plaque->animateAppearance(animationDelay + (topRow ? 0.1 : 0.25) + 0.05 * column);
        ++index;
    }
    callAfter(animationDelay, {this, [this, plaques] { addChild(plaques); }});
}
