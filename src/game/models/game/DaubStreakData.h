// How a streak of quick daubs is praised.
#pragma once

struct DaubStreakData {
    const char* textStyle; // one of XTextFieldStyle
    std::int32_t pointsBonus;
    double textYShift; // design pixels

    bool needToGiveOutPoints() const { return pointsBonus > 0; }
};
