// For the looks and voices that the player has, and his choice among them. So far it is only a frame.
#pragma once
#include "game/ui/dialogs/FullscreenDialogBase.h"

class InventoryScreen : public FullscreenDialogBase {
public:
    static constexpr int DAUBER_MODE = 0;

    explicit InventoryScreen(int /*mode*/) { setTitle("INVENTORY"); }
};
