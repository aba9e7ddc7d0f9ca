// Opens the side menu, and counts the looks that the player has not looked at yet.
#pragma once
#include "game/core/LayoutHelper.h"
#include "game/features/lobby/LobbyCountButton.h"

/// Its picture begins beyond the edge of the screen. The layout counts with these sizes instead.
class LobbyMenuButton : public LobbyCountButton {
public:
    LobbyMenuButton() : LobbyCountButton(XButtonStyle::LobbyMenuButtonStyle) { }

    double width() const override { return 130 * pxScale() * scaleX(); }
    double height() const override { return 92 * pxScale() * scaleY(); }

protected:
    Point signPosition() const override { return {96 * pxScale(), 79 * pxScale()}; }
};
