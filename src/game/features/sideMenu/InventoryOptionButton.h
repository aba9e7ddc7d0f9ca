// The way to the looks and voices of the player, with those that he has not looked at yet.
#pragma once
#include "game/features/sideMenu/OptionButton.h"

/// What still has to fly into the menu counts once it has arrived.
class InventoryOptionButton : public OptionButton {
public:
    using OptionButton::OptionButton;

protected:
    void initialize() override;

private:
    void refreshCount();
};
