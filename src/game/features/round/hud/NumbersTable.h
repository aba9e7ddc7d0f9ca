// The board of called numbers, with one column per letter. Shown on tablets only.
#pragma once
#include "runtime/display/Scale9Image.h"

class NumbersTable : public View {
public:
    // Design pixels
    static constexpr double CELL_WIDTH = 38;
    static constexpr double CELL_HEIGHT = 34;

    NumbersTable();

    /// `number` is from 1 to 75.
    void addNumber(std::uint32_t number);
    /// Clears the board for the next round.
    void reset();

    // The top left corner of a number's cell, in stage units.
    static int xOfNumber(std::uint32_t number);
    static int yOfNumber(std::uint32_t number);

    /// The height of the whole board in stage units, before the view is scaled.
    static double originalHeight();

private:
    Ref<Scale9Image> background_;
    Ref<View> numbers_;
};
