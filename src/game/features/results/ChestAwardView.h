// The chest that the player won in a round, or an empty placeholder.
#pragma once
#include "runtime/core/Callback.h"
#include "runtime/display/View.h"

class ParticleExplosion;

/// Positioned by the centre of the chest. Times are in seconds.
class ChestAwardView : public View {
public:
    /// The callback is called when a chest has appeared, unless skipFinishEffect() was called.
    explicit ChestAwardView(Callback<> completeShowFunction);
    ~ChestAwardView() override;

    /// Type 0 shows the placeholder without effects; a chest is preceded by stars and a drum roll.
    /// `showAlertSign` means that the player won a chest but has no free slot.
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
