// The board of called numbers, each in its place below its letter. Tablets have room for it.
#pragma once
#include "runtime/display/Scale9Image.h"

class NumbersTable : public View {
public:
    static constexpr double CELL_WIDTH = 38;
    static constexpr double CELL_HEIGHT = 34;

    NumbersTable();

    /// From 1 to 75.
    void addNumber(std::uint32_t number);
    /// For the next round.
    void reset();

    // The upper left corner of a number's cell
    static int xOfNumber(std::uint32_t number);
    static int yOfNumber(std::uint32_t number);

    /// At scale 1.
    static double originalHeight();

private:
    Ref<Scale9Image> background_;
    Ref<View> numbers_;
};
