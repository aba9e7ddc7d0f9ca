#include "game/features/store/powerups/PowerupsStoreContent.h"

#include "game/GameManager.h"
#include "game/core/LayoutHelper.h"
#include "game/features/store/StoreScreen.h"
#include "game/features/store/powerups/PowerupBuyAnimator.h"
#include "game/features/store/powerups/PowerupInventoryGroup.h"
#include "game/features/store/powerups/packTiles.h"
#include "game/features/store/storeViews.h"
#include "game/store/StoreData.h"
#include "game/ui/widgets/ShowNoMoneyPopup.h"

using namespace storeViews;

PowerupsStoreContent::PowerupsStoreContent(StoreScreen* storeWindow, double animationDelay)
    : storeWindow_(storeWindow)
    , powerupBuyAnimator_(make<PowerupBuyAnimator>(this))
    , body_(addChild(make<View>()))
    , inventories_{make<CommonInventory>(), make<MagicInventory>(), make<RareInventory>()}
    , animationLayer_(addChild(make<View>()))
{
    animationLayer_->setTouchable(false);
    addPanel(body_, "store/grey_background_white_frame", {0, 0, 401, TAB_HEIGHT});
    for (std::size_t i = 0; i < inventories_.size(); ++i)
        place(body_->addChild(inventories_[i]), 12, 22 + 191 * double(i));
    addTile<TubePowerupPack>(0, {410, 0}, 0.1);
    addTile<CardPowerupPack>(1, {667, 0}, 0.19);
    addTile<BlisterPowerupPack>(2, {410, TAB_HEIGHT - PowerupPackBase::HEIGHT}, 0.05);
    body_->setVisible(false);
    callAfter(animationDelay, {this, &PowerupsStoreContent::showChildren});
}

PowerupsStoreContent::~PowerupsStoreContent() = default;

template <class Pack>
void PowerupsStoreContent::addTile(std::size_t entry, Point position, double appearDelay)
{
    const auto& items = gameManager()->storeData()->powerupItems();
    if (entry >= items.size() || !items[entry]->isForSale())
        return;
    PowerupPackBase* pack = body_->addChild(make<Pack>(items[entry].get()));
    place(pack, position.x, position.y);
    pack->addEventListener(PowerupPackBase::PURCHASE_COMPLETE, {this, &PowerupsStoreContent::onPackComplete});
    pack->addEventListener(PowerupPackBase::SHOW_NO_MONEY, {this, &PowerupsStoreContent::showNoMoney});
    tiles_.push_back({pack, appearDelay});
}

void PowerupsStoreContent::showChildren()
{
    body_->setVisible(true);
    for (std::size_t i = 0; i < inventories_.size(); ++i)
        inventories_[i]->animateAppearance(0.24 + 0.03 * double(i));
    for (const Tile& tile : tiles_)
        tile.pack->animateAppearance(tile.appearDelay);
}

void PowerupsStoreContent::showBuyAnimation(const IStoreItem& item, const PowerupCounts& purchasedPowerups)
{
    for (const Tile& tile : tiles_)
        if (tile.pack->powerupPackStoreItem() == &item)
            tile.pack->completePurchase(purchasedPowerups);
}

void PowerupsStoreContent::onPackComplete(Event& event)
{
    const auto& pack = *static_cast<PowerupPackBase*>(event.target);
    if (pack.powerupPackStoreItem()->priceType() != protocol::REAL)
        storeWindow_->handlePowerupPurchaseComplete();
    powerupBuyAnimator_->animate(pack, event.data<PowerupCounts>());
}

void PowerupsStoreContent::showNoMoney()
{
    make<ShowNoMoneyPopup>(ShowNoMoneyPopup::PURPLE, this, Point{660 * pxScale(), 50 * pxScale()})->execute();
}
