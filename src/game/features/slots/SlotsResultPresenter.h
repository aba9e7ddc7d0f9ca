// Shows what a spin has won, with the slot machine's text screen and cat and with the effects behind the machine.
// After a run of free spins, shows the total of the run.
#pragma once
#include "game/models/slots/SpinResult.h"
#include "runtime/core/Clock.h"
#include "runtime/drawing/Color.h"

class BackgroundEffects;
class SlotMachineView;
class SlotsChestPile;

class SlotsResultPresenter : public Object {
public:
    SlotsResultPresenter(SlotMachineView* machine, BackgroundEffects* effects, SlotsChestPile* chestPile);
    ~SlotsResultPresenter() override;

    /// Shows a spin's result. `speedMode` shortens the celebration, and `runContinues` means that another
    /// free spin follows. Returns the hold time: how many seconds an automatic next spin should wait.
    double present(const SpinResult& result, bool speedMode, bool runContinues);

    void clearRunTotal() { freeSpinsTotalItems_.clear(); }
    /// Returns the total of the current run, such as "TOTAL WIN: $ 1,250 + 3 DUST". Empty if it has won
    /// nothing.
    std::string getFreeSpinsTotalItemsString() const;

    /// Called after a paid spin, or after the last spin of a run of free spins. After a run, shows its total. Then the
    /// text screen returns to its idle message, which it shows while nobody plays. `lastSpinType` is one of the
    /// constants in SpinType. `holdTime` is what present() returned for this spin: the spin's result is shown for that
    /// many seconds before the total replaces it.
    void showEnding(std::string_view lastSpinType, double holdTime);
    void cancelIdleMessage() { animationClock.cancel(idleMessage_); }

private:
    struct Celebration {
        int catCycles; // how often the cat's clip repeats its middle section
        double holdTime; // as returned by present()
    };

    Celebration announceWin(const SlotMachineReward& reward);
    void announceSmallWin(const std::string& win, const std::string& cash);
    void announceItemWin(const SlotMachineReward& reward, Color color);
    void celebrate(std::string_view winType, int catCycles, bool speedMode);
    void addToRunTotal(const SlotMachineReward& reward);

    Ref<SlotMachineView> machine_;
    Ref<BackgroundEffects> effects_;
    Ref<SlotsChestPile> chestPile_;
    std::map<std::string, std::int32_t, std::less<>> freeSpinsTotalItems_;
    ClockId idleMessage_ = 0, effectEnd_ = 0;
};
