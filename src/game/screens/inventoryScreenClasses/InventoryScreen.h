// What the player has of looks and voices for his cards, and which of them he uses.
#pragma once
#include "game/screens/FullscreenDialogBase.h"

class InventoryScreen : public FullscreenDialogBase {
public:
    static constexpr int DAUBER_MODE = 0;

    explicit InventoryScreen(int /*mode*/) { setTitle("INVENTORY"); }
};
