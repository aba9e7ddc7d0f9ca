// An amount that the player has won: a number on a plate, with an icon. It can animate an increase.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class SoundAsset;

/// The origin is the centre of the icon before it is moved by `iconShiftY`.
class PlayerValueView : public View {
public:
    /// `icon` is a texture of the common atlas, and `iconShiftY` is in design pixels. `soundAsset` is played when the
    /// view pops in; null for no sound.
    PlayerValueView(std::string_view icon, int iconShiftY, SoundAsset* soundAsset = nullptr);

    /// Pops in after `delay` seconds.
    void show(int value, double delay);
    void setValue(int value);
    /// Changes the number to `value`, which includes a bonus of `extraValue`. With `animate`, the bonus floats up after
    /// `delay` seconds, and then the number flips over. Otherwise the number changes at once.
    void showExtraValue(int value, int extraValue, double delay = 0, bool animate = false);
    /// Keeps bonuses to the left of `x`, in local units. A bonus that would be too wide is scaled down.
    void setRightLimit(double x) { rightLimit_ = x; }

private:
    void playSound();
    void floatUp(int extraValue, double delay);
    void removeExtraLabel();

    Ref<Image> plate_, icon_;
    Ref<XTextField> valueLabel_, extraLabel_;
    Ref<SoundAsset> soundAsset_;
    double rightLimit_ = std::numeric_limits<double>::infinity();
};
