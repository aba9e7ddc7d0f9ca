// Lets any view feel like a button: it jumps a little under the mouse, gives way under the finger and springs back.
#pragma once
#include "runtime/core/Timers.h"
#include "runtime/display/View.h"

/// Asks whoever lies above to show or to hide a hint.
struct HintEvent {
    enum class Type { start, end, change };

    Type eventType = Type::start;
    std::string hintClass; // the kind of view that shows it
    Ref<Object> data;
};

/// The owner of the view keeps it as long as the view, and tells it when he scales the view.
class JumpWithHintHelper : public Object {
public:
    static constexpr EventType<HintEvent> HINT_EVENT{"HintEvent"};

    explicit JumpWithHintHelper(View* owner, bool doJump = false, bool doClick = false);

    bool doJump; // under the mouse
    bool doClick; // under the finger
    double scale = 1; // the owner's own, to which it returns
    double minScaleX = 0.97, minScaleY = 0.97; // of that, while it is pressed
    double maxScaleX = 1.03, maxScaleY = 1.03; // of that, at the top of a jump
    bool mouseUpIfOutOfBounds = true; // springs back when it is let go inside
    std::uint32_t showDelay = 0; // of hints, in milliseconds
    std::string hintClass;

    void setMinScale(double scale) { minScaleX = minScaleY = scale; }
    double minScale() const { return (minScaleX + minScaleY) / 2; }
    void setMaxScale(double scale) { maxScaleX = maxScaleY = scale; }
    double maxScale() const { return (maxScaleX + maxScaleY) / 2; }

    /// For an owner whose pivot is not in its middle: where it rests, and its point that stays in place.
    void setUncenteredJump(double ownerX, double ownerY, int pivotX, int pivotY);

    /// The last one runs when the owner was pressed and let go, whatever doClick says.
    void setStateCallbacks(
        Callback<> onMouseDown, Callback<> onMouseUp = nullptr, Callback<> onTriggered = nullptr);

    /// What a hint about the owner has to show. A change is told once the mouse has been there.
    void setHintData(Ref<Object> data);
    Object* hintData() const { return hintData_; }

    void showJump();
    /// Whether the mouse or the last finger is elsewhere.
    bool outOfBounds() const;
    /// Off, nothing happens any more. `setOwnerToBase` also puts the owner back into shape.
    void setEnabled(bool value, bool setOwnerToBase = false);
    /// Leaves the owner alone for good.
    void dispose();

private:
    struct Rest {
        Point at; // of the owner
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
    void tell(HintEvent::Type type, Ref<Object> data);

    Weak<View> owner_;
    std::optional<Rest> uncentered_;
    Callback<> onMouseDown_, onMouseUp_, onTriggered_;
    Ref<Object> hintData_;
    ClockId tween_ = 0;
    TimerId hintTimer_ = 0;
    bool enabled_ = true;
    bool pressed_ = false;
    bool ended_ = false;
    bool rolledOver_ = false;
    bool rolledOverOnce_ = false;
};
