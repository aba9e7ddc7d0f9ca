// The button for rating the game, at the bottom of the side menu.
#pragma once
#include "game/features/sideMenu/SideMenuBlock.h"

class RateUsBlock : public SideMenuBlock {
public:
    static constexpr double HEIGHT = 75; // design pixels

    RateUsBlock();
};
