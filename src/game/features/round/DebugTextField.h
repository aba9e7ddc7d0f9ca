// What a developer wants to see while he plays, over everything else.
#pragma once
#include "runtime/controls/Scroller.h"
#include "runtime/text/Label.h"

/// Only its left edge takes touches, and scrolls it.
class DebugTextField : public Scroller {
public:
    /// The one on the stage, made when it is missing.
    static DebugTextField* shown();

    DebugTextField();

    /// With the time of day, in a line of its own or in the place of all before.
    void write(const std::string& text, bool incrementText);

protected:
    Size contentSize() override;
    View* hitInside(Point point) override;

private:
    Ref<Label> label_;
};
