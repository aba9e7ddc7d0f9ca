// A temporary balance display that can pop in, count to a new value and hide again.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class AnimationContainer;

/// Types are the protocol's commodity types: 0 is cash, 3 power-ups and 8 dust.
class PlayerResourceBarView : public View {
public:
    explicit PlayerResourceBarView(int type);

    int type() const { return type_; }
    void setType(int type);
    /// Offsets the icon and the number, in design pixels.
    void setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY);

    /// Shows the display until hide() is called. Times are in seconds. The number appears `valueShowDelay` after the
    /// rest.
    void show(double delay, double valueShowDelay = 0);
    /// `forceHide` skips the delay and the animation.
    void hide(double delay, bool forceHide = false);

    std::int64_t value() const { return value_; }
    /// The number pulses on each change.
    void setValue(double value);
    /// Counts the number to `toValue`. If `time` is omitted, a larger change takes longer.
    void animate(std::int64_t toValue, std::optional<double> time = {}, double delay = 0);

private:
    void showDust(bool dust);
    void stopCounting();
    void stopHiding();
    void hideAtOnce();
    void pulse(View* view);

    int type_;
    Ref<Image> plate_, icon_;
    Ref<XTextField> title_; // shows the number
    Ref<AnimationContainer> dust_; // replaces the icon for dust
    std::vector<ClockId> hideTweens_;
    ClockId countTween_ = 0;
    std::int64_t value_ = 0;
};
