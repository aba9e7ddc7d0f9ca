// The button that opens the side menu. Its badge counts the customizers that the player hasn't seen yet.
#pragma once
#include "game/core/LayoutHelper.h"
#include "game/features/lobby/LobbyCountButton.h"

/// Its image starts off screen, so it reports a fixed size for layout.
class LobbyMenuButton : public LobbyCountButton {
public:
    LobbyMenuButton() : LobbyCountButton(XButtonStyle::LobbyMenuButtonStyle) { }

    double width() const override { return 130 * pxScale() * scaleX(); }
    double height() const override { return 92 * pxScale() * scaleY(); }

protected:
    Point badgePosition() const override { return {96 * pxScale(), 79 * pxScale()}; }
};
