// The XP bar of the results screen: the XP earned in the round and the progress to the next level.
#pragma once
#include "game/features/results/OverrunAnimatedProgressBar.h"

class XPAnimatedProgressBar : public View {
public:
    static constexpr double WIDTH = 504; // design pixels (720p)

    XPAnimatedProgressBar();

    /// Sets what the bar shows at first. `progress` is the progress to the next level before the round, from 0 to 1.
    /// `level` is already the level after the round. `addXPValue` is the XP earned in the round.
    void setValues(double progress, std::uint32_t level, std::uint32_t addXPValue);
    /// After `delay` seconds, unfolds the bar and fills it to `progress`, the progress after the round. `showOverrun`
    /// shows a level-up: the bar first fills completely, and then fills from empty to `progress`.
    void animateValues(double progress, double delay, bool showOverrun = false);

private:
    Ref<XTextField> addLabel(double x, double width, int fontSize, HAlign alignment, std::string text);

    Ref<OverrunAnimatedProgressBar> bar_;
    Ref<XTextField> title_, bonusLabel_;
};
