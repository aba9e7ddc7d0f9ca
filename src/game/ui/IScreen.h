// What the root shows one of: the loading screen, or the game.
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
    /// Of the handset
    virtual void onBackButtonPressed() { }
    /// Must be loaded before the screen is shown. Each call gives a list of its own.
    virtual AssetList requiredAssets() { return {}; }
    void resize() override { }
    virtual bool isLoadingScreen() const { return false; }

    // Where the player sees what he has; none on screens that don't show it
    virtual Ref<ScoreBar> scoreBar() { return {}; }
    virtual Ref<XpBar> xpBar() { return {}; }
    virtual Ref<CashBar> cashBar() { return {}; }
    virtual Ref<EnergyBar> energyBar() { return {}; }
};
