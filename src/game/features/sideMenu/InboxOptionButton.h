// The side menu's inbox button. Its badge counts the gifts that can be claimed.
#pragma once
#include "game/features/sideMenu/OptionButton.h"

class InboxOptionButton : public OptionButton {
public:
    using OptionButton::OptionButton;

protected:
    void initialize() override;
};
