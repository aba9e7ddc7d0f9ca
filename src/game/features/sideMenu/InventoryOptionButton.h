// The side menu's inventory button. Its badge counts the skins and voices that the player hasn't seen yet.
#pragma once
#include "game/features/sideMenu/OptionButton.h"

/// Items that are still to fly into the menu are counted when they arrive.
class InventoryOptionButton : public OptionButton {
public:
    using OptionButton::OptionButton;

protected:
    void initialize() override;

private:
    void refreshCount();
};
