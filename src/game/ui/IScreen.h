// Base class of the two top-level screens: LoadingScreen, and GameScreen, which hosts the lobby and the rounds.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/ui/IResizable.h"
#include "runtime/display/View.h"

class CashBar;
class EnergyBar;
class ScoreBar;
class XpBar;

class IScreen : public View, public IResizable {
public:
    /// Handles a mobile device's back button.
    virtual void onBackButtonPressed() { }
    /// Returns a new list of the assets to load before the screen is shown.
    virtual AssetList requiredAssets() { return {}; }
    void resize() override { }
    virtual bool isLoadingScreen() const { return false; }

    // The resource bars; null on the loading screen. The energy bar shows the power-ups.
    virtual Ref<ScoreBar> scoreBar() { return {}; }
    virtual Ref<XpBar> xpBar() { return {}; }
    virtual Ref<CashBar> cashBar() { return {}; }
    virtual Ref<EnergyBar> energyBar() { return {}; }
};
