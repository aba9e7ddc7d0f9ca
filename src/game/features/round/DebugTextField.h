// A debug text overlay on top of the game.
#pragma once
#include "runtime/controls/Scroller.h"
#include "runtime/text/Label.h"

/// Only its left edge receives touches, for scrolling.
class DebugTextField : public Scroller {
public:
    /// Returns the instance on the stage, creating it if necessary.
    static DebugTextField* shown();

    DebugTextField();

    /// Writes a timestamped line. Appends it if `incrementText` is set, otherwise replaces the text.
    void write(const std::string& text, bool incrementText);

protected:
    Size contentSize() override;
    View* hitInside(Point point) override;

private:
    Ref<Label> label_;
};
