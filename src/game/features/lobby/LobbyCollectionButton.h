// The lobby's COLLECTIONS button. Its badge counts new collection cards.
#pragma once
#include "game/core/LayoutHelper.h"
#include "game/features/lobby/LobbyCountButton.h"

class LobbyCollectionButton : public LobbyCountButton {
public:
    LobbyCollectionButton() : LobbyCountButton(XButtonStyle::BlueButtonStyle, "COLLECTIONS") { }

protected:
    Point badgePosition() const override { return {bounds().width - 9 * pxScale(), 3 * pxScale()}; }
};
