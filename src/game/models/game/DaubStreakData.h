// The bonus points for a streak of quick daubs, and the look of the text that announces them.
#pragma once

struct DaubStreakData {
    const char* textStyle; // the name of an XTextFieldStyle
    std::int32_t pointsBonus;
    double textYShift; // moves the text vertically, in design pixels; negative is up

    bool needToGiveOutPoints() const { return pointsBonus > 0; }
};
