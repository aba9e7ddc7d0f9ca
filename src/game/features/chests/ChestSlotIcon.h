// The chest image in a lobby slot, and its moves.
#pragma once
#include "game/features/chests/ChestPartsView.h"

class ChestData;

/// Uses the coordinates of its slot. Delays are in seconds.
class ChestSlotIcon : public ChestPartsView {
public:
    /// Starts at rest in the locked position.
    explicit ChestSlotIcon(const ChestData& chest);

    /// Jumps in from below, to the raised or the locked position.
    void tweenJumpAppearChest(double delay, bool raised, Callback<> onComplete);
    void tweenJumpDisappearChest();
    /// Jumps up to the raised position.
    void tweenJumpActivateChest();
    /// Shakes `count` + 1 times; without end for a negative count.
    void tweenShakeChest(double delay, int count);

private:
    /// Converts a distance in design pixels from the slot's top to a y that allows for the chest's size.
    double restY(double offset) const;

    double halfHeight_;
    double shiftY_; // design pixels, like the next one
    double raisedOffset_;
};
