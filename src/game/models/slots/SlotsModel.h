// The slot machine's rules: its tables, the player's free and bonus spins, and the outcome of each spin.
#pragma once
#include "game/models/powerups/Minigame.h"
#include "game/models/slots/SlotMachineChanceTable.h"
#include "game/models/slots/SlotsDelegate.h"
#include "game/models/slots/SpinResult.h"
#include "game/models/slots/SpinType.h"
#include "runtime/core/EventDispatcher.h"

class MovieClipAsset;

/// Spins are resolved on the client. The server learns of them only through player updates and client data.
/// Here a stake is the price of a spin, and the bet is the stake that the player has chosen.
class SlotsModel : public EventDispatcher {
public:
    /// Dispatched after each spin, and when the bonus spins change.
    static constexpr EventType<> CHANGE{"change"};
    /// The source id recorded when a stake is paid or a reward is granted.
    static constexpr const char* SOURCE_ID = "slotMachine";

    /// The player's belongings as stored by the server.
    using Account = google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>;

    /// A row of the payouts table.
    struct Payout {
        Ref<SlotMachineReward> reward;
        std::int32_t count; // the quantity; for cash, the factor by which the stake is multiplied
    };

    /// `delegate` grants the rewards, scripts the player's first spins, and shows the slot machine and its messages.
    explicit SlotsModel(Ref<SlotsDelegate> delegate);
    ~SlotsModel() override;

    // Tables

    /// Rebuilds all tables and clears the bonus spins.
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// The distinct stakes, ascending.
    const std::vector<std::int32_t>& betList() const { return betList_; }
    const std::vector<Payout>& cashPayoutsData() const { return cashPayoutsData_; }
    const std::vector<Payout>& itemsPayoutsData() const { return itemsPayoutsData_; }
    /// The range of free spins that a win gives: "3-10", or "5" if it is the same at all stakes.
    const std::string& freeSpinsMinMax() const { return freeSpinsMinMax_; }
    /// Returns what a reward type (see SlotMachineRewardType) pays at a stake, or null if it pays nothing.
    Ref<CommodityItem> getCommodityItemByTypeAndStake(std::string_view type, std::int32_t stake) const;

    // Spins

    /// Pays for a spin, draws its reward and grants it. `spinType` is a constant of SpinType and selects the payment:
    /// cash, a free spin or a bonus spin. Returns null, and takes nothing, if the spin is refused. `acceleratedMode`
    /// (see SpeedSpinMode) is only reported to analytics. If `debugSpinResult` is set, grants that result for free
    /// instead.
    Ref<SpinResult> useSpin(const std::string& spinType, int betIndex, bool acceleratedMode,
        SpinResult* debugSpinResult = nullptr);

    /// One reward for each symbol on the reels.
    const std::vector<Ref<SlotMachineReward>>& reelRewards() const { return reelRewards_; }
    /// Returns a random reel reward whose type is not in `excludeIds`, or an excluded one if there is no
    /// other. Returns null if there are no reel rewards.
    SlotMachineReward* getRandomReward(const std::vector<std::string>& excludeIds = {}) const;
    /// Returns the symbols, as reward types, on which the reels stop to show `reward`. They are random if `reward` is
    /// null or its type is NO_WIN. Some patterns (see SpinPattern) need two equal symbols on the first reels, to raise
    /// the tension.
    std::vector<std::string> getRewardTypes(
        std::string_view pattern, const SlotMachineReward* reward, int reelsCount) const;

    // Two kinds of spins cost nothing. Bonus spins are won outside the slot machine, and the server stores them with
    // the player. Free spins are won at the slot machine, see freeSpins(). Each Minigame record is a number of bonus
    // spins at one stake.

    void deserializeBonusSpins(const Account& account);
    void fillPlayerMessage(protocol::PlayerMessage& message) const;
    const std::vector<Minigame>& bonusSpinsAccount() const { return bonusSpinsAccount_; }
    std::int32_t totalBonusSpins() const;
    /// Returns false if the tables have no prizes for these bonus spins.
    bool canPlay(const Minigame& bonusSpins) const;
    void addBonusSpin(const Minigame& drop);
    /// Removes one bonus spin with the stake of `toPlay`. useSpin() calls this itself.
    void removeBonusSpinFromAccount(const Minigame& toPlay);

    /// Free spins won at the slot machine. They are not saved, and are lost when the slot machine's dialog closes.
    std::int32_t freeSpins() const { return freeSpins_; }
    void setFreeSpins(std::int32_t count) { freeSpins_ = count; }
    /// Whether the player has free or bonus spins.
    bool hasAnyFreeSpins() const { return freeSpins_ > 0 || totalBonusSpins() > 0; }

    // Stored in the client data

    /// The last bet, clamped into the bet list.
    int storedBetIndex() const;
    void setStoredBetIndex(int index);
    /// The results of a player's first paid spins are scripted by the tutorial. Returns how many of these spins the
    /// player has made.
    std::int32_t tutorSpinCount() const;
    void setTutorSpinCount(std::int32_t count);
    /// Ends the scripted spins.
    void skipTutor();

    // Opening

    /// Opens the machine, after loading its animations if needed. Does nothing if the server sent no tables.
    void showDialog();
    /// Starts loading the animations before the player opens the machine. Further calls do nothing.
    void commitLoadResources();
    /// Whether the animations are loaded.
    bool isResoursesLoaded();
    /// Loads the animations if needed, then calls `onComplete`, even if loading failed. Replaces the callback of an
    /// earlier call.
    void loadResources(Callback<> onComplete);
    MovieClipAsset* animationAsset();

    // Developer tools

    /// While set, no spin wins free spins.
    bool debugDisableFreeSpins = false;
    /// Adds a stake of 0 at which every spin wins.
    void addDebugZeroStake();

private:
    void readQuantities(const protocol::StaticDataMessage& staticData);
    void addPayout(SlotMachineReward* reward);
    void addToTable(const std::string& spinType, std::int32_t stake, SlotMachineReward* reward);
    SlotMachineChanceTable* findTable(const std::string& spinType, std::int32_t stake) const;
    std::int32_t rewardCount(std::string_view type) const;
    /// Returns the bonus spins with the lowest stake, or null if there are none.
    const Minigame* nextBonusSpins() const;
    std::int32_t stakeOf(const Minigame& bonusSpins) const;
    void payStake(std::int32_t stake);
    Ref<SpinResult> drawResult(const SlotMachineChanceTable& table, const std::string& spinType);
    void grant(const SlotMachineReward* reward);
    void openDialog();

    Ref<SlotsDelegate> delegate_;
    std::map<std::string, std::map<std::int32_t, Ref<SlotMachineChanceTable>>> rewardsChanceTableBySpinType_;
    std::vector<std::int32_t> betList_;
    std::map<std::int32_t, std::int32_t> freeSpinsCountByStake_;
    std::map<std::string, std::int32_t, std::less<>> rewardCountByType_;
    std::string freeSpinsMinMax_ = "0";
    std::vector<Ref<SlotMachineReward>> reelRewards_;
    std::vector<Payout> cashPayoutsData_, itemsPayoutsData_;
    std::vector<Minigame> bonusSpinsAccount_;
    std::int32_t freeSpins_ = 0;
    std::string playerId_; // the player who has won the free spins
    Ref<MovieClipAsset> animationAsset_;
    Callback<> onResourcesLoaded_;
    bool loadCommitted_ = false; // commitLoadResources() has been called
};
