// The game screen for tests and the gallery: shown at once, whatever has been loaded.
#pragma once
#include "game/features/round/GameScreen.h"

struct BareGameScreen : GameScreen {
    AssetList requiredAssets() override { return {}; }
};
