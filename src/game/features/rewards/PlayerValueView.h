// A plate with an icon and a won amount. It pops in with a sound and can animate an increase.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class SoundAsset;

/// The origin is the centre of the unshifted icon.
class PlayerValueView : public View {
public:
    PlayerValueView(std::string_view icon, int iconShiftY, SoundAsset* soundAsset = nullptr);

    void show(int value, double delay);
    void setValue(int value);
    /// With `animate`, the extra value floats up and the number flips to the new total.
    void showExtraValue(int value, int extraValue, double delay = 0, bool animate = false);

private:
    void playSound();
    void floatUp(int extraValue, double delay);
    void removeExtraLabel();

    Ref<Image> plate_, icon_;
    Ref<XTextField> valueLabel_, extraLabel_;
    Ref<SoundAsset> soundAsset_;
};
