// At the foot of the menu: the player can tell how he likes the game.
#pragma once
#include "game/features/sideMenu/SideMenuBlock.h"

class RateUsBlock : public SideMenuBlock {
public:
    static constexpr double HEIGHT = 75;

    RateUsBlock();
};
