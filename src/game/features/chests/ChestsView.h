// The row of chest slots at the bottom of the lobby. It shows while the player buys cards or waits for a round.
#pragma once
#include "game/features/chests/ChestSlotView.h"

class ChestOpenDialog;
class ChestPartsView;
class GameScreen;

class ChestsView : public Control {
public:
    enum class State {
        /// Not shown yet.
        init,
        /// Hidden, because the player is on the lobby's start page.
        lobby,
        /// Shown, because the player buys cards or waits for a round.
        buyCards,
        /// Hidden, because a round starts.
        toGame,
    };

    ChestsView(GameScreen* gameScreen, State startState);
    ~ChestsView() override;

    State state() const { return state_; }
    void setState(State state);
    /// Empty before the first redraw.
    const std::vector<Ref<ChestSlotView>>& slots() const { return chests_; }

    /// Sets the y of the row's top edge when it is shown, and an additional scale factor.
    void invalidateResize(double appearY, double extraScale);
    // The row's size. `considerExtraScale` includes the scale factor of invalidateResize().
    double getWidth(bool considerExtraScale = false) const;
    double getHeight(bool considerExtraScale = false) const;
    // The row's top left corner when it is shown
    double chestsX() const;
    double chestsY() const { return appearY_; }

    /// Drops every newly won chest into its slot.
    void takeOutNewAwardChests();
    /// Bounces the slots one after another, spreading outward from `slotIndex`.
    void shakeSlots(int slotIndex = 0);
    /// Ends the tutorial hint for the free chest, whether it is pending or shown.
    void tutorialClean();

protected:
    void initialize() override;
    void draw() override;

private:
    void resize();
    void enterState();
    void tweensToBuyCards(double time, double delay);
    void tweensHide(double time, double delay);
    double slotScale() const;
    // The y of the slots' centres when the row is shown or hidden
    double shownY() const;
    double hiddenY() const;

    /// Shows a newly won chest above the row and drops it into its slot.
    void showAwardChest(double delay, ChestSlotView* slot);
    void showAwardSplash(Point at);
    // Called when the chest starts to fall, and when it has settled in its slot
    void handleAwardGiveOutChest(ChestSlotView* slot);
    void completeAwardGiveOutChest(ChestSlotView* slot);
    void removeAwardChestIcon(std::int32_t slotIndex);

    void onSlotTriggered(Event& event);
    /// With `forMoney`, the popup offers to open the chest at once for cash; otherwise, to start its unlock timer.
    void showChestOpenDialog(ChestSlotView* slot, bool forMoney);
    void closeChestOpenDialog();
    void alignChestOpenDialog();
    void onChestOpenDialogResult(ChestSlotView* slot, bool forMoney);
    /// Charges the cash and opens the chest before its time.
    void rush(ChestSlotView* slot);

    Weak<GameScreen> gameScreen_;
    State state_;
    bool stateChanged_ = false; // whether the state has changed since construction
    double appearY_ = 0;
    double extraScale_ = 1;
    std::vector<Ref<ChestSlotView>> chests_;
    std::map<std::int32_t, Ref<ChestPartsView>> awardChestIcons_; // falling chests, by slot index
    Weak<ChestOpenDialog> chestOpenDialog_;
};
