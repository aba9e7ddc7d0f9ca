// Opens a chest: grants and saves its prizes, then reveals them in a ChestTakeOutDialog.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/chests/ChestData.h"
#include "game/models/economy/Price.h"

class ChestSlotView;
class ChestTakeOutDialog;

/// Everything is granted within execute(); only the dialog may come later. The callbacks that execute() accepts are
/// never called. To be notified when the dialog has finished, pass `completeCallback` to the constructor.
class ChestTakeOutCommand : public CommandBase {
public:
    // Values of `chestSource`, which tells analytics where the chest came from
    static constexpr const char* TIMED_SLOT = "timedSlot"; // unlocked by waiting
    static constexpr const char* RUSHED_SLOT = "rushedSlot"; // unlocked at once instead of by waiting
    static constexpr const char* BOUGHT_CHEST = "boughtChest"; // bought in the store
    static constexpr const char* FREE_PREMIUM_CHEST = "freePremiumChest";
    static constexpr const char* FIRST_PAYMENT_OFFER_CHEST = "firstPaymentOfferChest";
    static constexpr const char* DUST_CONVERSION = "dustConversion"; // bought with dust
    static constexpr const char* DEBUG = "debug";
    static constexpr const char* UNKNOWN = "unknown";

    /// Works on a copy of `chestData`; use ChestData::create() for a chest that is not in a slot.
    /// - `completeCallback` runs when the dialog has finished.
    /// - `chestSlotView` is the slot to empty, if any.
    /// - `dialogCanOpenOverCurrent` opens the dialog above an open one instead of queueing it.
    /// - `chestPrice` is what the player has already paid.
    /// - `handleSoundtrackVolume` mutes the music during the dialog.
    /// - `callShowReservedDrops` animates the won cards into the lobby after the dialog.
    explicit ChestTakeOutCommand(const ChestData* chestData, Callback<> completeCallback = {},
        ChestSlotView* chestSlotView = nullptr, bool dialogCanOpenOverCurrent = false,
        std::string chestSource = UNKNOWN, std::optional<Price> chestPrice = {},
        bool handleSoundtrackVolume = true, bool callShowReservedDrops = true);
    ~ChestTakeOutCommand() override;

    /// Delays the dialog, but not the grant, by this many seconds. Call it before execute().
    void setDialogDelay(double delay) { dialogDelay_ = delay; }

protected:
    void startExecution() override;

private:
    void grantPrizes();
    void grant(std::monostate) { }
    void grant(const protocol::CommodityItemMessage& commodity);
    void grant(const ChestPowerupPack& pack);
    void grant(const Ref<CollectionItem>& prize);
    void grant(const Ref<CustomizerItemBase>& prize);
    std::string grantSource() const;

    Ref<ChestTakeOutDialog> createDialog();
    void startJingle();
    void onDialogFinished();

    Ref<ChestData> chest_;
    Callback<> completeCallback_;
    Weak<ChestSlotView> chestSlotView_;
    Ref<ChestData> slot_; // the slot's chest data, which outlives the slot view
    bool dialogCanOpenOverCurrent_;
    std::string chestSource_;
    std::optional<Price> chestPrice_;
    bool handleSoundtrackVolume_;
    bool callShowReservedDrops_;
    double dialogDelay_ = 0;
    bool jingleStarted_ = false;
};
