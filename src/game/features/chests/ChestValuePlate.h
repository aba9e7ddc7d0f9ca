// Base class of the value displays in the chest dialogs: a bar with an icon at its left end and a label.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

/// The origin is the left middle of the bar. Times are in seconds.
class ChestValuePlate : public View {
public:
    /// Which parts show() and hide() affect. These parts are hidden until the first show(). `all`: the bar, the icon
    /// and the label. `value`: only the label; the bar and the icon are always visible.
    enum class TweenType { all, value };
    static constexpr TweenType TWEEN_TYPE_ALL = TweenType::all, TWEEN_TYPE_VALUE = TweenType::value;

    const std::string& value() const { return value_; }
    void setValue(const std::string& value);
    /// The number shown by animate(). It is stored separately from value(); the label shows whichever changed last.
    std::int32_t numberValue() const { return numberValue_; }
    /// Drops the fraction of `number`.
    void setNumberValue(double number);

    /// `valueShowDelay` is the label's additional delay.
    void show(double delay, double valueShowDelay = 0);
    /// `forceHide` skips the delay and the animation.
    void hide(double delay, bool forceHide = false);
    /// Counts between two numbers in one second while the icon and the label pulse.
    void animate(std::int32_t fromValue, std::int32_t toValue);

protected:
    ChestValuePlate(Ref<Image> background, Ref<View> icon, const XTextFieldStyle& labelStyle,
        TweenType tweenType, std::string value);

    /// Places the label's left edge `shiftX` to the right of the origin, and its middle `shiftY` below the origin. Both
    /// are in design pixels.
    void placeLabel(int shiftX, int shiftY);

    Ref<Image> background_;
    Ref<View> icon_;
    Ref<XTextField> label_;
    TweenType tweenType_;

private:
    void hideAtOnce();

    std::string value_;
    std::int32_t numberValue_ = 0;
};
