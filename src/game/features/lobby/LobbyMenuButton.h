// The button that opens the side menu. Its badge counts the customizers that the player hasn't seen yet.
#pragma once
#include "game/core/LayoutHelper.h"
#include "game/features/lobby/LobbyCountButton.h"

/// The button sits at the left edge of the screen, which cuts off a part of it. For the layout, width() and height()
/// return fixed values instead of the size of the image.
class LobbyMenuButton : public LobbyCountButton {
public:
    LobbyMenuButton() : LobbyCountButton(XButtonStyle::LobbyMenuButtonStyle) { }

    double width() const override { return 130 * pxScale() * scaleX(); }
    double height() const override { return 92 * pxScale() * scaleY(); }

protected:
    Point badgePosition() const override { return {96 * pxScale(), 79 * pxScale()}; }
};
