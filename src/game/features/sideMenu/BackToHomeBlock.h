// The BACK TO MAIN button, which heads the side menu while the player buys cards or plays.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/features/sideMenu/SideMenuBlock.h"

/// The menu reserves 75 design pixels for this row: 72 for the button, and the rest for the separator line below it.
class BackToHomeBlock : public SideMenuBlock {
public:
    BackToHomeBlock()
        : SideMenuBlock({.color = 0xf600a8, .pressedColor = 0xff2fbc, .alpha = 1, .height = 72}, 75)
    {
        addLine(this, 72);
        addIcon(commonTexture("side_menu/home"));
        addLabel("BACK TO MAIN");
    }
};
