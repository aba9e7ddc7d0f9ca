// Makes any view react like a button: the view grows briefly on hover (a jump), shrinks when pressed and springs back.
#pragma once
#include "runtime/core/Timers.h"
#include "runtime/display/View.h"

/// A request to show, change or hide a hint (a tooltip) for the view. It bubbles up from the view.
struct HintEvent {
    enum class Type { start, end, change };

    Type eventType = Type::start;
    std::string hintClass; // the type of view that shows the hint
    Ref<Object> data;
};

/// "The owner" is the animated view. It doesn't keep the helper alive, so the code that creates the helper must store
/// it. That code must also update `scale` when it scales the view.
class JumpWithHintHelper : public Object {
public:
    static constexpr EventType<HintEvent> HINT_EVENT{"HintEvent"};

    explicit JumpWithHintHelper(View* owner, bool doJump = false, bool doClick = false);

    bool doJump; // on hover
    bool doClick; // on press
    double scale = 1; // the owner's resting scale
    double minScaleX = 0.97, minScaleY = 0.97; // relative, while pressed
    double maxScaleX = 1.03, maxScaleY = 1.03; // relative, at the top of a jump
    /// If true, the owner springs back and onMouseUp is called as soon as the player releases the owner. If false, both
    /// happen only when the pointer leaves the owner. The name is misleading.
    bool mouseUpIfOutOfBounds = true;
    std::uint32_t showDelay = 0; // hint delay in milliseconds
    std::string hintClass;

    void setMinScale(double scale) { minScaleX = minScaleY = scale; }
    double minScale() const { return (minScaleX + minScaleY) / 2; }
    void setMaxScale(double scale) { maxScaleX = maxScaleY = scale; }
    double maxScale() const { return (maxScaleX + maxScaleY) / 2; }

    /// For an owner whose pivot is off-centre. `ownerX` and `ownerY` are the owner's resting position. `pivotX` and
    /// `pivotY` are the point that stays fixed while the owner grows or shrinks, measured from the owner's own pivot.
    void setUncenteredJump(double ownerX, double ownerY, int pivotX, int pivotY);

    /// `onTriggered` runs when the player taps the owner. The other two run only if doClick is set.
    void setStateCallbacks(
        Callback<> onMouseDown, Callback<> onMouseUp = nullptr, Callback<> onTriggered = nullptr);

    /// Sets the hint's content. After the first hover, a change dispatches a hint event.
    void setHintData(Ref<Object> data);
    Object* hintData() const { return hintData_; }

    /// Plays the hover animation, if doJump is set.
    void showJump();
    /// Whether the mouse or the last touch is outside the owner.
    bool outOfBounds() const;
    /// A disabled helper ignores input. `setOwnerToBase` also restores the owner's resting scale.
    void setEnabled(bool value, bool setOwnerToBase = false);
    /// Detaches from the owner permanently.
    void dispose();

private:
    struct RestingState {
        Point position; // of the owner
        Point pivot;
    };

    void onTouch(const Touches& touches);
    void onRemoved();
    void rollOver();
    void rollOut();
    void squash();
    void release();
    void springBack();
    Tween<View>& moveTo(double factorX, double factorY, double seconds, Ease curve);
    void startHint();
    void endHint();
    void dispatchHint(HintEvent::Type type, Ref<Object> data);

    Weak<View> owner_;
    std::optional<RestingState> uncentered_;
    Callback<> onMouseDown_, onMouseUp_, onTriggered_;
    Ref<Object> hintData_;
    ClockId tween_ = 0;
    TimerId hintTimer_ = 0;
    bool enabled_ = true;
    bool pressed_ = false;
    bool ended_ = false; // a press has just ended, so the next hover is not a new one
    bool rolledOver_ = false;
    bool rolledOverOnce_ = false;
};
