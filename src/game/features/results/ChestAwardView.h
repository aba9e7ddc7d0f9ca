// Shows the chest that the player won in a round, or an empty placeholder, on the results screen.
#pragma once
#include "runtime/core/Callback.h"
#include "runtime/display/View.h"

class ParticleExplosion;

/// Positioned by the centre of the chest. Times are in seconds.
class ChestAwardView : public View {
public:
    /// The callback is called when a chest appears, so that the owner can add an effect of its own.
    explicit ChestAwardView(Callback<> completeShowFunction);
    ~ChestAwardView() override;

    /// Shows the chest, preceded by stars and a drum roll. Type 0 means that no chest was won, and shows the
    /// placeholder without effects. `showAlertSign` means that the player won a chest but has no free slot for it: a
    /// placeholder with an alert sign appears instead of the chest.
    void show(int winChestType, double delay, bool showAlertSign = false);
    /// Scales the whole view up to `finishScale`. It stays empty until show() is called.
    void appear(double delay, double finishScale);
    void hide(double delay);
    /// Drops the constructor's callback. Called when the player moves on before the chest has appeared.
    void skipFinishEffect() { skipsFinishEffect_ = true; }

private:
    void announce(double delay); // plays the effects that precede the chest
    void showChest();
    void burst(); // plays the effects when a chest has appeared
    void splash(); // plays the effect that ends hide()

    Callback<> completeShow_;
    int winChestType_ = 0;
    bool showAlertSign_ = false;
    bool skipsFinishEffect_ = false;
    Ref<ParticleExplosion> stars_, waitingStars_; // the burst when the chest appears, and the stars before it
    Ref<View> chest_;
};
