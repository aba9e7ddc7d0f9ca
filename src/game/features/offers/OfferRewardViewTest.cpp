#include "game/features/offers/OfferRewardView.h"

#include "game/assets/AtlasAsset.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/offers/CashIconType.h"
#include "game/models/offers/OfferItem.h"
#include "game/ui/widgets/XTextField.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"
#include "testing/loadFromPack.h"

namespace {

using OfferRewardViewTest = GameViewTest;

TEST_F(OfferRewardViewTest, largeQuantitiesFitTheNarrowestTile)
{
    constexpr double tileWidth = 208;
    loadFromPack({AtlasAsset::CommonAtlas(), OfferItem::atlasAsset()});
    for (const CommodityType type : {CommodityType::CASH, CommodityType::COLLECTION}) {
        const Ref<CommodityItem> item = CommodityItem::create(type, "", 88'888'888);
        View* view = stage->addChild(make<OfferRewardView>(item, CashIconType::defaultTable(), false));
        const Rect label = findView<XTextField>(view)->boundsIn(view);
        EXPECT_GE(label.x, -tileWidth / 2 * pxScale());
        EXPECT_LE(label.right(), tileWidth / 2 * pxScale());
    }
}

}
