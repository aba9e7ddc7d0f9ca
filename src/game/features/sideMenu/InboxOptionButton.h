// The way to the inbox, with the gifts that the player can take there.
#pragma once
#include "game/features/sideMenu/OptionButton.h"

class InboxOptionButton : public OptionButton {
public:
    using OptionButton::OptionButton;

protected:
    void initialize() override;

private:
    void refreshCount();
};
