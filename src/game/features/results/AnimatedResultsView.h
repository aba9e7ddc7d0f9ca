// The score or the rank of a round: an icon flies in and hits, and a number counts up beside it.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class ParticleExplosion;

/// Its x and y are the middle of the icon. Times are in seconds.
class AnimatedResultsView : public View {
public:
    /// Each number stands after the prefix. The icon comes from the shift, and calls back when it hits.
    AnimatedResultsView(std::string title, std::string_view icon, std::string textPrefix,
        Callback<> callbackFlyComplete, int imageStartShiftX, int imageStartShiftY,
        bool needPlayValueCountSound = true);

    /// An extra value follows as soon as the first one has been counted: first its text, which tells where it comes
    /// from. A number that swings settles at once, without the delay.
    void show(int value, double delay = 0, int extraValue = 0, const std::string& extraText = "");
    /// The value is not known yet: the number swings about this one.
    void showOscillate(int value, int amplitude, double delay);

    /// -1 before there is one.
    int animatedValue() const { return animatedValue_; }
    void setAnimatedValue(int value);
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
