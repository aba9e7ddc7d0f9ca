// The grid in which the dialogs for opened chests and other rewards lay out their cards.
#pragma once

struct AwardGrid {
    double scale; // of the cards
    // The distances between the cards' centres, in design pixels
    int gapHorisontal, gapVertical;
    std::size_t columns;

    /// More cards get smaller and closer together.
    static const AwardGrid& forCards(std::size_t count);
};
