// The chest that a round has won for the player, or the place where it would stand.
#pragma once
#include "runtime/core/Callback.h"
#include "runtime/display/View.h"

class ParticleExplosion;

/// Its x and y are the middle of the chest. Times are in seconds.
class ChestAwardView : public View {
public:
    /// Called when a chest has come, unless it is told to skip that.
    explicit ChestAwardView(Callback<> completeShowFunction);
    ~ChestAwardView() override;

    /// 0 is no chest, without any ado; others are announced by stars and a roll of drums. With the sign the player has
    /// won one, and no slot for it.
    void show(int winChestType, double delay, bool showAlertSign = false);
    void appear(double delay, double finishScale);
    void hide(double delay);
    void skipFinishEffect() { skipsFinishEffect_ = true; }

private:
    void announce(double delay);
    void showChest();
    void burst();
    void splash();

    Callback<> completeShow_;
    int winChestType_ = 0;
    bool showAlertSign_ = false;
    bool skipsFinishEffect_ = false;
    Ref<ParticleExplosion> stars_, waitingStars_;
    Ref<View> chest_;
};
