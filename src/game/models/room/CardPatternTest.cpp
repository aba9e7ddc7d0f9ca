/*
 * Checks the pattern lists of the rooms, the shuffling, and how patterns are completed on a card.
 * Masks make patterns comparable as text. The card tests share a fixture whose numbers run row by
 * row around the free centre: numbers up to 12 lie at grid index number - 1, and those from 13 on
 * at the index equal to the number. They change the card's daubs and then look at which patterns
 * the covered cells complete.
 */
#include "game/models/room/CardPattern.h"

#include "game/models/Card.h"
#include "runtime/core/random.h"

#include <numeric>

namespace {

/// Formats the pattern as a 25-character mask.
std::string maskOf(const CardPattern& pattern)
{
    // The reverse of CardPattern::fromString(). The order in which the cells were added does not
    // show in the mask.
    std::string mask(25, '.');
    for (const auto position : pattern.filledPositions())
        mask[std::size_t(position.gridIndex())] = 'o';
    return mask;
}

TEST(CardPatternTest, eachRoomHasItsPatterns)
{
    // The first and last masks pin down the order of each list as well as its content. The
    // standard list has 13 patterns: the corners, five columns, five rows and two diagonals. The
    // rows for 0, 15 and -1 expect this list, which is the default of the switch.
    const struct {
        int roomPattern;
        std::size_t count;
        const char *first, *last, *firstId, *lastId;
    } rooms[]{
        {0, 13, "o...o...............o...o", "....o...o...o...o...o....", "corners", "diagonal"},
        {1, 1, "ooooooooooooooooooooooooo", "ooooooooooooooooooooooooo", "blackout", "blackout"},
        {2, 16, "oo...oo..................", "..................oo...oo", "rectangle", "rectangle"},
        {3, 9, "ooo..ooo..ooo............", "............ooo..ooo..ooo", "rectangle", "rectangle"},
        {4, 2, "ooo..ooo..ooo..ooo..ooo..", "..ooo..ooo..ooo..ooo..ooo", "bin", "ngo"},
        {5, 4, "oooo.oooo.oooo.oooo......", "......oooo.oooo.oooo.oooo", "rectangle", "rectangle"},
        {6, 1, "..o....o..ooooo..o....o..", "..o....o..ooooo..o....o..", "cross", "cross"},
        {7, 1, "o...o.o.o...o...o.o.o...o", "o...o.o.o...o...o.o.o...o", "letterX", "letterX"},
        {8, 8, "oo...oo...oo...oo...oo...", "...............oooooooooo", "railroad", "railroad"},
        {9, 4, "o.....o.....o...o...o....", "............o...o.o.o...o", "chevron", "chevron"},
        {10, 1, "oo.ooo...o.....o...ooo.oo", "oo.ooo...o.....o...ooo.oo", "allCorners", "allCorners"},
        {11, 4, "o....oo...ooo..oo...o....", "............o...ooo.ooooo", "crazyPyramid", "crazyPyramid"},
        {12, 1, "o...o...............o...o", "o...o...............o...o", "fourCorners", "fourCorners"},
        {13, 12, "ooo..ooo.................", ".................ooo..ooo", "rectangle", "rectangle"},
        {14, 4, "o.o...o...o.o............", "..........o.o...o...o.o..", "smallCornerX", "smallCornerX"},
        {15, 13, "o...o...............o...o", "....o...o...o...o...o....", "corners", "diagonal"},
        {-1, 13, "o...o...............o...o", "....o...o...o...o...o....", "corners", "diagonal"},
    };
    for (const auto& room : rooms) {
        SCOPED_TRACE(room.roomPattern);
        const CardPattern::List list = CardPattern::getCardPatternByRoomPattern(room.roomPattern);
        // This must be an ASSERT: it leaves the test on a wrong count, before front() and back()
        // are called on a list that might be empty.
        ASSERT_EQ(list.size(), room.count);
        EXPECT_EQ(maskOf(list.front()), room.first);
        EXPECT_EQ(maskOf(list.back()), room.last);
        EXPECT_EQ(list.front().id(), room.firstId);
        EXPECT_EQ(list.back().id(), room.lastId);
    }
    EXPECT_EQ(CardPattern::getStringName(CardPattern::FOUR_CORNERS), "FOUR CORNERS");
    EXPECT_EQ(CardPattern::getStringName(CardPattern::CORNERS), "Four Corners");
    EXPECT_EQ(CardPattern::getStringName("spiral"), "UNKNOWN PATTERN: spiral");
}

TEST(CardPatternTest, aShuffledListHasTheSamePatterns)
{
    // A constant source makes the shuffle repeatable, so that the first row is certain to differ
    // from the unshuffled one.
    randomSource = [] { return 0.0; };
    const CardPattern::List rows = CardPattern::generateRowsList(),
                            shuffled = CardPattern::generateRowsList(true);
    // The source is global and has to be reset, or later tests would draw from the constant one.
    randomSource = {};
    EXPECT_NE(maskOf(shuffled.front()), maskOf(rows.front()));
    // A count of exactly one for every row shows that the shuffle neither loses nor duplicates a
    // pattern.
    for (const CardPattern& row : rows)
        EXPECT_EQ(std::ranges::count(shuffled, maskOf(row), maskOf), 1);
}

/// The card's numbers are 1 to 24, row by row.
class CardInRound : public testing::Test {
protected:
    CardInRound()
    {
        // There are 24 numbers for 25 cells because the centre is free.
        std::vector<std::uint32_t> numbers(24);
        std::iota(numbers.begin(), numbers.end(), 1);
        card = make<Card>(1, numbers);
    }

    // Passes false for onlyFirst, so the result lists all completed patterns and an unexpected one
    // makes the comparison fail.
    std::vector<std::string> complete(
        const std::vector<std::uint32_t>& called, bool checkDaubs = true, int roomPattern = 0)
    {
        return CardPattern::complete(CardPattern::getCardPatternByRoomPattern(roomPattern),
            card->coveredCells(called, checkDaubs), false);
    }

    using Ids = std::vector<std::string>;
    Ref<Card> card;
};

TEST_F(CardInRound, winsWithCalledAndDaubedNumbers)
{
    // The diagonal has the grid indexes 0, 6, 12, 18 and 24. Index 12 is the free cell, which
    // leaves four numbers.
    const std::vector<std::uint32_t> diagonal{1, 7, 18, 24};
    EXPECT_EQ(complete(diagonal), Ids{});
    EXPECT_EQ(complete(diagonal, false), Ids{"diagonal"}) << "without looking at daubs";
    card->daubedNumbers = diagonal;
    EXPECT_EQ(complete(diagonal), Ids{"diagonal"});
    EXPECT_EQ(complete({1, 7, 18}), Ids{}) << "one of them has not been called";

    // The numbers 1 to 5 fill the top row, and 1, 6, 11, 15 and 20 the left column. "column" comes
    // first because the standard list has columns before rows.
    card->daubedNumbers = {1, 2, 3, 4, 5, 6, 11, 15, 20};
    EXPECT_EQ(complete(card->daubedNumbers), (Ids{"column", "rows"}));
    EXPECT_EQ(complete(card->daubedNumbers, true, 13), Ids{}) << "lines are not a six-pack";
}

TEST_F(CardInRound, magicDaubsCountWithoutBeingCalled)
{
    card->magicDaubs = {1, 5, 20, 24};
    EXPECT_EQ(complete({}), Ids{"corners"});
    EXPECT_EQ(complete({}, true, 12), Ids{"fourCorners"});
    card->magicDaubs.clear();
    // The check comes before each number is added, so it covers 0 to 23 magic daubs. The 24th
    // completes the card together with the free cell.
    for (std::uint32_t number = 1; number <= 24; ++number) {
        EXPECT_EQ(complete({}, true, 1), Ids{});
        card->magicDaubs.push_back(number);
    }
    EXPECT_EQ(complete({}, true, 1), Ids{"blackout"});
}

TEST_F(CardInRound, countsCellsMissingForABingo)
{
    const CardPattern::List patterns = CardPattern::generateStandardPatternList();
    // The lambda reads the card again at each call and so sees later changes to magicDaubs.
    const auto left = [&] { return CardPattern::minCellsLeft(patterns, card->coveredCells({}, false)); };
    // Lines through the centre need four more cells instead of five, and the corners need four as
    // well.
    EXPECT_EQ(left(), 4) << "the free cell counts";
    card->magicDaubs = {1, 5, 20};
    // 1, 5 and 20 are three of the four corners; the nearest line, the diagonal through 5 and 20,
    // still lacks two cells.
    EXPECT_EQ(left(), 1);
    EXPECT_EQ(CardPattern::minCellsLeft({}, {}), 0);
    EXPECT_FALSE(CardPattern().isComplete({}));
}

}
