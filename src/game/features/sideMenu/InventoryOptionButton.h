// The side menu's inventory button. Its badge counts the customizers that the player hasn't seen yet.
#pragma once
#include "game/features/sideMenu/OptionButton.h"

/// A new item is not counted until its drop animation in the lobby has reached the menu.
class InventoryOptionButton : public OptionButton {
public:
    using OptionButton::OptionButton;

protected:
    void initialize() override;
};
