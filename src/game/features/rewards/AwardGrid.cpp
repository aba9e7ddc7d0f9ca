#include "game/features/rewards/AwardGrid.h"

const AwardGrid& AwardGrid::forCards(std::size_t count)
{
    struct Row {
        std::size_t maxCards;
        AwardGrid grid;
    };
    static constexpr std::array rows{
        Row{3, {0.912, 240, 235, 3}},
        Row{6, {0.788, 205, 235, 3}},
        Row{8, {0.738, 180, 205, 4}},
        Row{12, {0.668, 160, 185, 4}},
        Row{15, {0.668, 155, 185, 5}},
        Row{21, {0.668, 155, 185, 7}},
        Row{SIZE_MAX, {0.668, 155, 185, 8}},
    };
    return std::ranges::find_if(rows, [count](const Row& row) { return count <= row.maxCards; })->grid;
}
