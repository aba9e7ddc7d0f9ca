// A speech bubble around a control, with a tail on one side that points at what the bubble is about.
#pragma once
#include "runtime/controls/Control.h"
#include "runtime/display/Image.h"

class SpeechBubble : public View {
public:
    enum class Side { top, right, bottom, left };

    /// Lays out the content and sizes the bubble to fit it.
    explicit SpeechBubble(Ref<Control> content);

    /// Puts the tail and the pivot on the middle of that side. `shift` then moves the tail, but not the
    /// pivot, to the right, in stage units. Use it only for the top and bottom sides.
    void setTail(Side side, double shift = 0);
    /// Returns how far the tail reaches beyond the bubble.
    double tailLength() const;
    /// Scales the bubble up from zero, replacing any running tween.
    void pop();

    /// The body without the tail.
    Rect bounds() const override { return body_; }

private:
    Rect body_;
    Ref<Image> tail_;
};
