// The store's premium chest with its price button, or with a lock plate if the player's level is too low.
#pragma once
#include "runtime/display/View.h"

class ChestPartsView;
class ChestStoreItem;

/// Stays empty if the store's catalogue has no chest.
class ChestPanel : public View {
public:
    ChestPanel();
    ~ChestPanel() override;

    /// Starts after `delay` seconds.
    void animateAppearance(double delay);

protected:
    void stageChanged(bool shown) override;

private:
    void addButton();
    void addLockPlate();
    void dropChest();
    void onButtonTriggered();

    Ref<ChestStoreItem> item_;
    Ref<View> title_, button_;
    Ref<ChestPartsView> chest_;
};
