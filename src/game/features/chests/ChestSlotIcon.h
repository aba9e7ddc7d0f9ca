// The chest image in a lobby slot, and its animations.
#pragma once
#include "game/features/chests/ChestPartsView.h"

class ChestData;

/// Place it at the slot's origin. Delays are in seconds. The chest rests in one of two positions: a locked chest
/// sits low in the slot, and one that is unlocking or ready is raised.
class ChestSlotIcon : public ChestPartsView {
public:
    /// Starts at rest in the locked position.
    explicit ChestSlotIcon(const ChestData& chest);

    /// Jumps in from below, to the raised or to the locked position.
    void tweenJumpAppearChest(double delay, bool raised, Callback<> onComplete);
    void tweenJumpDisappearChest();
    /// Jumps up to the raised position.
    void tweenJumpActivateChest();
    /// Shakes `count` + 1 times, or forever if `count` is negative.
    void tweenShakeChest(double delay, int count);

private:
    /// Returns the y that puts the chest's top `offset` design pixels (plus shiftY_) below the slot's top.
    double restY(double offset) const;

    double halfHeight_;
    // In design pixels
    double shiftY_; // an offset that depends on the type of chest
    double raisedOffset_; // the restY() offset of the raised position
};
