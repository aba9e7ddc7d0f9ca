#include "game/features/offers/OfferRewardView.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/rewards/AwardImageAssetContainer.h"
#include "game/models/offers/CashIconType.h"
#include "game/models/offers/OfferItem.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/skinning/CustomizerItemBase.h"
#include "game/models/skinning/CustomizerSet.h"
#include "game/models/skinning/SkinningData.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/designPixels.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/angle.h"
#include "runtime/core/numbers.h"
#include "runtime/display/Image.h"
#include "runtime/display/Quad.h"

namespace {

constexpr Color OUTLINE = 0x1d0c30;

/// Lengths are in design pixels.
struct BigCashLayout {
    double imageScale, imageY;
    Point label;
    double labelDegrees;
    int fontSize;
};

constexpr double TILE_ROOM = 190; // for a label on the narrowest tile

// For the case, the bag and the safe
constexpr std::array BIG_CASH_LAYOUTS{
    BigCashLayout{1, 0, {22, -14}, -10, 44},
    BigCashLayout{0.914, -15, {0, 52}, 0, 44},
    BigCashLayout{1, 0, {0, 66}, 0, 52},
};

Ref<View> offerImage(std::string_view texture)
{
    return make<Image>(OfferItem::atlasAsset()->getTexture(texture));
}

Ref<XTextField> quantityLabel(const CommodityItem& item, int fontSize, double room)
{
    auto label = make<XTextField>(
        0, 0, XTextFieldStyle::getWalrus(fontSize).setStroke(1.2, OUTLINE), std::to_string(item.quantity));
    label->setScale(std::min(1.0, room / label->width()));
    return label;
}

}

OfferRewardView::OfferRewardView(CommodityItem* item, const ValueDataTable& cashTextureTable, bool smallSize)
    : item_(item), smallSize_(smallSize)
{
    setTouchable(false);
    addReward(cashTextureTable);
}

void OfferRewardView::addReward(const ValueDataTable& cashTextureTable)
{
    switch (item_->type) {
    case CommodityType::CASH:
        return addCash(cashTextureTable.getData(item_->quantity).toInt32());
    case CommodityType::CUSTOMIZER_SET:
        return addCustomizerSet();
    case CommodityType::POWERUP_CARD:
        return addCard(UIConstructor::icon(Powerup::getCardTexture(item_->subType)));
    case CommodityType::POWERUP:
        return addCard(UIConstructor::icon(Powerup::getTexture(item_->subType)));
    case CommodityType::COLLECTION:
        return addCard(offerImage("offers/card_collection"));
    case CommodityType::CUSTOMIZER:
        return addCard(offerImage("offers/card_customizer"));
    case CommodityType::QUASIRANDOM_VOICEOVER:
        return addCard(offerImage("offers/card_random_voiceover"));
    case CommodityType::SCORE:
        return addCard(UIConstructor::icon(Powerup::getTexture(Powerup::SCORE)));
    case CommodityType::SLOT_FREE_SPINS:
        return addCard(UIConstructor::icon(Powerup::getTexture(Powerup::MINIGAME)));
    case CommodityType::DAUB_ALERT:
    case CommodityType::DUST:
    case CommodityType::CHEST:
    case CommodityType::UNKNOWN:
        return addCard(make<Quad>(10, 10, 0xffff00));
    }
}

void OfferRewardView::addCash(int iconType)
{
    const auto image = make<Image>(CashIconType::textureByType(iconType));
    isBigCash_ = CashIconType::isBigImage(iconType);
    if (!isBigCash_)
        return addCard(image);

    const BigCashLayout& layout = BIG_CASH_LAYOUTS[std::size_t(iconType - CashIconType::CASE)];
    addChild(image)->centerPivot();
    image->setScale(layout.imageScale);
    image->setY(layout.imageY * pxScale());
    XTextField* label = addChild(quantityLabel(*item_, layout.fontSize, px(TILE_ROOM)));
    label->centerPivot();
    place(label, layout.label);
    label->setRotation(radians(layout.labelDegrees));
}

void OfferRewardView::addCustomizerSet()
{
    const CustomizerSet* set =
        gameManager()->skinningData()->getSetByID(toUint32(leadingNumber(item_->subType)));
    if (!set->cardBack || !set->dauber)
        return addQuantityAtCorner({}, px(TILE_ROOM));
    for (const auto& [customizer, side] : {std::pair(set->cardBack, -1), std::pair(set->dauber, 1)}) {
        View* card =
            addChild(make<AwardImageAssetContainer>(customizer->uiAsset(), customizer->rarityGlowBg()));
        card->setScale(0.714);
        card->setPosition(side * 32 * pxScale(), side * 26 * pxScale());
        card->setRotation(radians(side * 7));
    }
}

void OfferRewardView::addCard(Ref<View> image)
{
    image->centerPivot();
    image->setScale((smallSize_ ? 170 : 187) * pxScale() / image->height());
    addChild(image);
    addQuantityAtCorner({-image->width() / 2, -image->height() / 2}, image->width());
}

void OfferRewardView::addQuantityAtCorner(Point corner, double width)
{
    const double margin = px(10);
    addChild(quantityLabel(*item_, smallSize_ ? 34 : 40, width - 2 * margin))
        ->setPosition(corner.x + margin, corner.y + px(6));
}
