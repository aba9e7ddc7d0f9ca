// What the root shows one of: the loading screen, or the game.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/resize/IResizable.h"
#include "runtime/display/View.h"

class IScreen : public View, public IResizable {
public:
    /// Of the handset
    virtual void onBackButtonPressed() { }
    /// Must be loaded before the screen is shown.
    virtual AssetList requiredAssets() { return {}; }
    void resize() override { }
    virtual bool isLoadingScreen() const { return false; }
};
