// The full-screen store: three tabs, the selected tab's content, and a cat that reacts to purchases.
#pragma once
#include "game/features/store/ShowStore.h"
#include "game/models/economy/CommodityItem.h"
#include "game/ui/dialogs/FullscreenDialogBase.h"

class IStoreItem;
class Image;
class PlayerResourceBarView;
class StoreCat;
class ToggleButton;
class ToggleGroup;
class TooltipTrigger;

class StoreScreen : public FullscreenDialogBase {
public:
    using enum StoreMode;

    /// The mode is the selected tab.
    explicit StoreScreen(StoreMode mode = CASH_MODE);
    ~StoreScreen() override;

    StoreMode mode() const { return mode_; }
    /// The content is rebuilt at the next draw.
    void setMode(StoreMode mode);

    /// Celebrates a real-money purchase that has just been granted: the cat reacts and the resource bar appears.
    /// `purchasedPowerups` are the power-ups that the player got from a power-up pack; the POWER-UPS tab animates them.
    void handlePurchaseCompleted(const IStoreItem& item, const PowerupCounts& purchasedPowerups);
    /// Does the same for a power-up pack that has just been bought with cash.
    void handlePowerupPurchaseComplete();
    // Play the cat's reaction to a purchase.
    void playCashBuyAnimation();
    void playPowerupBuyAnimation();

    void close() override;

protected:
    void createChildren() override;
    void draw() override;
    void resizeContent() override;

private:
    void createTabs();
    void rebuildContent();
    void animateAppearance();
    void animateExit();
    /// Shows the player's cash (protocol::CASH) or power-ups (protocol::POWERUP).
    void showResourceBar(int type);
    void onActivated();
    void placeResourceBar();

    StoreMode mode_;
    bool firstDraw_ = true;
    bool closing_ = false;
    Ref<Image> activeTabPlate_;
    Ref<ToggleGroup> tabGroup_;
    std::vector<Ref<ToggleButton>> tabButtons_;
    Ref<View> contentPanel_, content_;
    Ref<StoreCat> cat_;
    Ref<TooltipTrigger> catTooltip_;
    Ref<PlayerResourceBarView> resourceBar_;
    std::optional<int> pendingResourceBarType_; // shown when the application is active again
};
