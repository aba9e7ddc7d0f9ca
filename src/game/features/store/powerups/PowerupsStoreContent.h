// The store's power-ups tab: the player's own power-ups on the left, three packs for sale on the right.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "runtime/display/View.h"

class IStoreItem;
class PowerupBuyAnimator;
class PowerupInventoryGroup;
class PowerupPackBase;
class StoreScreen;

class PowerupsStoreContent : public View {
public:
    /// The children appear after `animationDelay` seconds.
    PowerupsStoreContent(StoreScreen* storeWindow, double animationDelay);
    ~PowerupsStoreContent() override;

    /// Animates a granted real-money purchase, if one of the tiles sells the item.
    void showBuyAnimation(const IStoreItem& item, const PowerupCounts& purchasedPowerups);

    /// Returns the plaque with the player's power-ups of one rarity: 0 is normal, 1 magic and 2 rare.
    PowerupInventoryGroup* inventory(std::size_t rarity) const { return inventories_.at(rarity); }
    /// The topmost layer, in the tab's own coordinates.
    View* animationLayer() const { return animationLayer_; }

private:
    struct Tile {
        Ref<PowerupPackBase> pack;
        double appearDelay;
    };

    /// Adds a tile for the pack at index `entry` of the store's list, if that pack is for sale.
    template <class Pack>
    void addTile(std::size_t entry, Point position, double appearDelay);
    void showChildren();
    /// Called when the power-ups of a purchased pack have been granted. Starts the purchase animation.
    void onPackComplete(Event& event);
    void showNoMoney();

    Weak<StoreScreen> storeWindow_;
    Ref<PowerupBuyAnimator> powerupBuyAnimator_;
    Ref<View> body_; // hidden until the animation delay has passed
    std::array<Ref<PowerupInventoryGroup>, 3> inventories_;
    std::vector<Tile> tiles_;
    Ref<View> animationLayer_;
};
