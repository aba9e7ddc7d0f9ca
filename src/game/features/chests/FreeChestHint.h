// The hint that a new player can open their first chest at once for free. Dims the game screen, shows a copy of the
// chest above the dimming and points at that copy.
#pragma once
#include "runtime/display/View.h"

/// Shows the hint when created.
class FreeChestHint : public Object {
public:
    /// `onDismissed` runs when the player taps the dimmed screen, and `onChestPressed` when they press the copy of the
    /// chest. Both should call hide(). `chestIcon` is the chest in its slot, and `chestType` a protocol::ChestType.
    FreeChestHint(
        View* gameScreen, View* chestIcon, int chestType, Callback<> onDismissed, Callback<> onChestPressed);

    void hide();

private:
    void onCopyTouched(Event& event);

    Ref<View> chestIcon_, copy_;
    Callback<> onChestPressed_;
};
