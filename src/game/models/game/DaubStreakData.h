// The text and bonus for a streak of quick daubs.
#pragma once

struct DaubStreakData {
    const char* textStyle; // the name of an XTextFieldStyle
    std::int32_t pointsBonus;
    double textYShift; // design pixels

    bool needToGiveOutPoints() const { return pointsBonus > 0; }
};
