// The button that opens the collections. Its badge counts new cards.
#pragma once
#include "game/core/LayoutHelper.h"
#include "game/features/lobby/LobbyCountButton.h"

class LobbyCollectionButton : public LobbyCountButton {
public:
    LobbyCollectionButton() : LobbyCountButton(XButtonStyle::BlueButtonStyle, "COLLECTIONS") { }

protected:
    Point signPosition() const override { return {bounds().width - 9 * pxScale(), 3 * pxScale()}; }
};
