// The score or rank of a round: an icon flies in, and a number counts up beside it.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class ParticleExplosion;

/// Positioned by the centre of the icon. Times are in seconds.
class AnimatedResultsView : public View {
public:
    /// `textPrefix` precedes the number. The icon flies in at the first call of show() or showOscillate(), and
    /// `callbackFlyComplete` is called when it lands. The flight starts at (`imageStartShiftX`, `imageStartShiftY`) and
    /// ends at the view's origin. If that first call passes a `value` of 0 or less, the icon does not fly and the
    /// callback is not called.
    AnimatedResultsView(std::string title, std::string_view icon, std::string textPrefix,
        Callback<> callbackFlyComplete, int imageStartShiftX, int imageStartShiftY,
        bool needPlayValueCountSound = true);

    /// Counts up to `value`. If `extraValue` is above 0, the number then flips over to show `extraText`, and a moment
    /// later flips again to show `extraValue`. After showOscillate(), `delay` is ignored and the count starts
    /// immediately.
    void show(int value, double delay = 0, int extraValue = 0, const std::string& extraText = "");
    /// Oscillates the number around `value` while the real value is unknown.
    void showOscillate(int value, int amplitude, double delay);

    /// The number shown at this moment of the count, or -1 if there is none yet.
    int animatedValue() const { return animatedValue_; }
    void setAnimatedValue(int value);
    /// Shows a text in place of the number.
    void setValue(const std::string& text, std::optional<Color> color = {});

private:
    void appear(double delay);
    void appearWithoutFlight(int value, double delay);
    void land();
    Tween<AnimatedResultsView>& count(int value, double delay);
    void swing(int high, int low);
    void showExtraValue(int value, const std::string& text, double delay);
    void centerValue();

    std::string textPrefix_;
    Callback<> flyComplete_;
    bool needPlayValueCountSound_;
    Ref<ParticleExplosion> stars_;
    Ref<Image> icon_;
    Ref<XTextField> titleLabel_, valueLabel_;
    int animatedValue_ = -1;
    bool oscillates_ = false;
};
