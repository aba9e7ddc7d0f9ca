// The experience that a round has brought, on its way to the next level.
#pragma once
#include "game/features/results/OverrunAnimatedProgressBar.h"

class XPAnimatedProgressBar : public View {
public:
    static constexpr double WIDTH = 504; // pixels of the large pictures

    XPAnimatedProgressBar();

    /// The progress before the round, the level after it, and what the round has brought.
    void setValues(double progress, std::uint32_t level, std::uint32_t addXPValue);
    /// Opens, and fills up to the progress after the round; with `showOverrun` by way of a new level.
    void animateValues(double progress, double delay, bool showOverrun = false);

private:
    Ref<XTextField> addLabel(double x, double width, int fontSize, HAlign alignment, std::string text);

    Ref<OverrunAnimatedProgressBar> bar_;
    Ref<XTextField> title_, bonusLabel_;
};
