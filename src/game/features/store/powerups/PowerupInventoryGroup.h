// A plaque that shows the player's power-ups of one rarity.
#pragma once
#include "runtime/display/View.h"

class PowerupIcon;
class XTextField;

class PowerupInventoryGroup : public View {
public:
    ~PowerupInventoryGroup() override;

    /// Returns null for a power-up that the plaque does not show.
    PowerupIcon* getIcon(std::string_view powerup) const;
    /// After `delay` seconds, makes the icons and texts on the plaque appear with an animation.
    void animateAppearance(double delay);

protected:
    /// `index` is the rarity: 0 normal, 1 magic, 2 rare. The settings file can set the plaque's colours by
    /// index.
    explicit PowerupInventoryGroup(int index);

private:
    void updateTotal();

    std::vector<std::pair<std::string, Ref<PowerupIcon>>> icons_;
    Ref<View> raritySign_;
    Ref<XTextField> rarityLabel_, totalLabel_;
};

/// The plaque of the normal power-ups.
struct CommonInventory : PowerupInventoryGroup {
    CommonInventory() : PowerupInventoryGroup(0) { }
};

struct MagicInventory : PowerupInventoryGroup {
    MagicInventory() : PowerupInventoryGroup(1) { }
};

struct RareInventory : PowerupInventoryGroup {
    RareInventory() : PowerupInventoryGroup(2) { }
};
