// A game screen that requires no assets, for tests and the gallery.
#pragma once
#include "game/features/round/GameScreen.h"

struct BareGameScreen : GameScreen {
    AssetList requiredAssets() override { return {}; }
};
