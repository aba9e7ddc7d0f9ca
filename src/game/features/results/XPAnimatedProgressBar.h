// The XP bar of the results screen: the XP earned in the round and the progress to the next level.
#pragma once
#include "game/features/results/OverrunAnimatedProgressBar.h"

class XPAnimatedProgressBar : public View {
public:
    static constexpr double WIDTH = 504; // design pixels (720p)

    XPAnimatedProgressBar();

    /// Takes the progress to the next level (0 to 1) before the round, the level after the round and the XP earned.
    void setValues(double progress, std::uint32_t level, std::uint32_t addXPValue);
    /// Unfolds the bar and fills it to `progress`. `showOverrun` shows a level-up: the bar fills completely,
    /// then again from empty.
    void animateValues(double progress, double delay, bool showOverrun = false);

private:
    Ref<XTextField> addLabel(double x, double width, int fontSize, HAlign alignment, std::string text);

    Ref<OverrunAnimatedProgressBar> bar_;
    Ref<XTextField> title_, bonusLabel_;
};
