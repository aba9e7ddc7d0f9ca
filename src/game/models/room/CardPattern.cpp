/*
 * Builds the lists of winning patterns and compares them with the covered cells of a card. Regular
 * shapes come from block(), the others from text masks, and getCardPatternByRoomPattern() chooses
 * the list for a room. complete() and minCellsLeft() then take such a list together with the
 * covered cells. Each pattern holds its cells both as a list and as a bit set; add() is the one
 * place that writes them, which keeps the two in step.
 */
#include "game/models/room/CardPattern.h"

#include "game/logging/sosTrace.h"
#include "runtime/core/random.h"

namespace {

using CardGrid::SIDE;
using Position = CardPattern::Position;
using List = CardPattern::List;

/// Returns the cells of a rectangle, column by column.
std::vector<Position> block(int left, int top, int columns, int rows)
{
    // The rectangle is not checked against the card, so callers must keep it within SIDE columns
    // and rows. A column of 5 would wrap: (5, 0) has the grid index 5, which is the cell (0, 1).
    std::vector<Position> positions;
    for (int x = left; x < left + columns; ++x)
        for (int y = top; y < top + rows; ++y)
            positions.push_back({x, y});
    return positions;
}

CardPattern column(int x)
{
    return CardPattern(block(x, 0, 1, SIDE), CardPattern::COLUMN);
}

CardPattern row(int y)
{
    return CardPattern(block(0, y, SIDE, 1), CardPattern::ROWS);
}

/// Builds a pattern and logs its coordinates.
CardPattern fromPositions(std::vector<Position> positions, const char* id)
{
    // The corners (0, 0) and (4, 0), for example, are logged as "0,0,4,0".
    std::string coordinates;
    for (const auto& [x, y] : positions)
        coordinates += (coordinates.empty() ? "" : ",") + std::to_string(x) + "," + std::to_string(y);
    sosTrace("CardPattern.fromIntArray2 > array2 : " + coordinates);
    return CardPattern(std::move(positions), id);
}

/// Returns a pattern for every position of the rectangle on the card, row by row.
List generateRectangles(int columns, int rows)
{
    // The loop bounds are inclusive, so that the last block touches the right and bottom edges.
    // Blocks of 3 columns by 2 rows start in rows 0 to 3 and columns 0 to 2, which gives 12
    // patterns.
    List list;
    for (int y = 0; y <= SIDE - rows; ++y)
        for (int x = 0; x <= SIDE - columns; ++x)
            list.push_back(fromPositions(block(x, y, columns, rows), CardPattern::RECTANGLE));
    return list;
}

// MakeLine turns an index from 0 to SIDE - 1 into a pattern, which lets rows and columns share
// this loop.
template <class MakeLine>
List makeLines(MakeLine makeLine, bool randomize)
{
    List list;
    for (int i = 0; i < SIDE; ++i)
        list.push_back(makeLine(i));
    if (randomize)
        CardPattern::randomizeVector(list);
    return list;
}

// The two lists must be different objects, since a vector cannot insert a range of itself.
void append(List& list, const List& more)
{
    list.insert(list.end(), more.begin(), more.end());
}

// FOUR_CORNERS and CORNERS cover the same cells but are separate ids, with names that differ only
// in case. An id that is missing here gets the "UNKNOWN PATTERN" text from getStringName().
constexpr std::array stringNames{
    std::pair{CardPattern::BLACKOUT, "BLACKOUT"},
    std::pair{CardPattern::BIN, "BIN"},
    std::pair{CardPattern::NGO, "NGO"},
    std::pair{CardPattern::RAILROAD, "RAILROAD"},
    std::pair{CardPattern::LETTER_X, "LETTER X"},
    std::pair{CardPattern::CROSS, "CROSS"},
    std::pair{CardPattern::CRAZY_PYRAMID, "CRAZY PYRAMID"},
    std::pair{CardPattern::CHEVRON, "CHEVRON"},
    std::pair{CardPattern::ALL_CORNERS, "ALL CORNERS"},
    std::pair{CardPattern::FOUR_CORNERS, "FOUR CORNERS"},
    std::pair{CardPattern::SMALL_CORNER_X, "SMALL CORNER X"},
    std::pair{CardPattern::RECTANGLE, "RECTANGLE"},
    std::pair{CardPattern::DIAGONAL, "Diagonal line"},
    std::pair{CardPattern::COLUMN, "Vertical"},
    std::pair{CardPattern::ROWS, "Horizontal"},
    std::pair{CardPattern::CORNERS, "Four Corners"},
};

}

// The positions go through add() instead of being moved into the member, because the bit set has
// to be filled too.
CardPattern::CardPattern(std::vector<Position> positions, std::string id) : id_(std::move(id))
{
    for (const Position position : positions)
        add(position);
}

// A position added twice appears twice in filledPositions_ but sets one bit, so cellsLeft() still
// counts it once.
void CardPattern::add(Position position)
{
    filledPositions_.push_back(position);
    cells_.set(std::size_t(position.gridIndex()));
}

// Adds to the cells that the pattern already has. The character at index 7 stands for column 2,
// row 1. Characters after the 25th are ignored, and a shorter mask leaves the remaining cells out.
CardPattern& CardPattern::fromString(std::string_view mask)
{
    for (int i = 0; i < int(std::min(mask.size(), cells_.size())); ++i)
        if (mask[std::size_t(i)] == 'o')
            add({i % SIDE, i / SIDE});
    return *this;
}

// Without the any() test, an empty pattern would have no cells left to cover and would count as
// complete on every card.
bool CardPattern::isComplete(const CardGrid::Cells& covered) const
{
    return cells_.any() && cellsLeft(covered) == 0;
}

// With onlyFirst, the order of the list decides which id is reported. Without it, an id can occur
// several times: two full rows give "rows" twice.
std::vector<std::string> CardPattern::complete(
    const List& patterns, const CardGrid::Cells& covered, bool onlyFirst)
{
    std::vector<std::string> ids;
    for (const CardPattern& pattern : patterns) {
        if (pattern.isComplete(covered))
            ids.push_back(pattern.id());
        if (onlyFirst && !ids.empty())
            break;
    }
    return ids;
}

// The search starts from the number of cells on the card, which no pattern can exceed, so the
// first pattern already sets a real value.
int CardPattern::minCellsLeft(const List& patterns, const CardGrid::Cells& covered)
{
    int least = patterns.empty() ? 0 : int(covered.size());
    for (const CardPattern& pattern : patterns)
        least = std::min(least, pattern.cellsLeft(covered));
    return least;
}

List CardPattern::getCardPatternByRoomPattern(int roomPattern)
{
    switch (roomPattern) {
    case protocol::Blackout:
        return generateBlackoutList();
    case protocol::Square2:
        return generate2x2PatternList();
    case protocol::Square3:
        return generate3x3PatternList();
    case protocol::BinNgo:
        return generateBinNgoPatternList();
    case protocol::Square4:
        return generate4x4PatternList();
    case protocol::Cross:
        return generateCross();
    case protocol::LetterXAllCalls:
        return generateLetterX();
    case protocol::RailRoadTracks:
        return generateRailroadTracks();
    case protocol::AnyChevron:
        return generateAnyChevronList();
    case protocol::AllCorners:
        return generateAllCorners();
    case protocol::CrazyPyramid:
        return generateCrazyPyramidList();
    case protocol::FourCornersAllCalls:
        return generateFourCorners();
    case protocol::Any6Pack:
        return generateAny6Pack();
    case protocol::SmallCornerX:
        return generateSmallCornerX();
    default:
        return generateStandardPatternList();
    }
}

// The order matters to complete(), which by default stops at the first match: if one daub
// completes both the corners and a row, the result is "corners".
List CardPattern::generateStandardPatternList()
{
    List list = generateCornersList();
    append(list, generateColumnsList());
    append(list, generateRowsList());
    append(list, generateTutorialList());
    return list;
}

List CardPattern::generateBlackoutList()
{
    return {CardPattern(block(0, 0, SIDE, SIDE), BLACKOUT)};
}

List CardPattern::generate2x2PatternList()
{
    return generateRectangles(2, 2);
}

List CardPattern::generate3x3PatternList()
{
    return generateRectangles(3, 3);
}

List CardPattern::generate4x4PatternList()
{
    return generateRectangles(4, 4);
}

List CardPattern::generateAny6Pack()
{
    return generateRectangles(3, 2);
}

// Both blocks are three columns wide and share column 2, so a card with all cells covered
// completes both.
List CardPattern::generateBinNgoPatternList()
{
    return {CardPattern(block(0, 0, 3, SIDE), BIN), CardPattern(block(2, 0, 3, SIDE), NGO)};
}

// Two adjacent lines can start at 0 to 3, which gives four pairs of columns followed by four pairs
// of rows.
List CardPattern::generateRailroadTracks()
{
    List list;
    for (int x = 0; x < SIDE - 1; ++x)
        list.emplace_back(block(x, 0, 2, SIDE), RAILROAD);
    for (int y = 0; y < SIDE - 1; ++y)
        list.emplace_back(block(0, y, SIDE, 2), RAILROAD);
    return list;
}

List CardPattern::generateCross()
{
    return fromStrings({"..o....o..ooooo..o....o.."}, CROSS);
}

List CardPattern::generateLetterX()
{
    return fromStrings({"o...o.o.o...o...o.o.o...o"}, LETTER_X);
}

// The open side of the V is, in this order, at the left, top, right and bottom. All four include
// the centre cell.
List CardPattern::generateAnyChevronList()
{
    return fromStrings({"o.....o.....o...o...o....", "o...o.o.o...o............", "....o...o...o.....o.....o",
                           "............o...o.o.o...o"},
        CHEVRON);
}

List CardPattern::generateAllCorners()
{
    return fromStrings({"oo.ooo...o.....o...ooo.oo"}, ALL_CORNERS);
}

// The triangles have nine cells each and stand on the left, top, right and bottom edge, in the
// same order as the chevrons.
List CardPattern::generateCrazyPyramidList()
{
    return fromStrings({"o....oo...ooo..oo...o....", "ooooo.ooo...o............", "....o...oo..ooo...oo....o",
                           "............o...ooo.ooooo"},
        CRAZY_PYRAMID);
}

List CardPattern::generateFourCorners()
{
    return fromStrings({"o...o...............o...o"}, FOUR_CORNERS);
}

// The order is top left, top right, bottom right, bottom left. Each X fills a block of 3x3 cells,
// and all four share the centre cell.
List CardPattern::generateSmallCornerX()
{
    return fromStrings({"o.o...o...o.o............", "..o.o...o...o.o..........", "............o.o...o...o.o",
                           "..........o.o...o...o.o.."},
        SMALL_CORNER_X);
}

List CardPattern::generateTutorialList()
{
    return fromStrings({"o.....o.....o.....o.....o", "....o...o...o...o...o...."}, DIAGONAL);
}

List CardPattern::generateRowsList(bool randomizeList)
{
    return makeLines(row, randomizeList);
}

List CardPattern::generateColumnsList(bool randomizeList)
{
    return makeLines(column, randomizeList);
}

// The literal 4 is SIDE - 1. These are the cells of generateFourCorners(), under the id that
// belongs to the standard list.
List CardPattern::generateCornersList()
{
    return {fromPositions({{0, 0}, {4, 0}, {0, 4}, {4, 4}}, CORNERS)};
}

// fromString() returns a reference to the temporary pattern; push_back() copies it before the
// temporary is destroyed.
List CardPattern::fromStrings(std::initializer_list<std::string_view> source, const char* id)
{
    List list;
    for (const std::string_view mask : source)
        list.push_back(CardPattern({}, id).fromString(mask));
    return list;
}

void CardPattern::randomizeVector(List& list)
{
    shuffle(list);
}

// Compares the text of the ids, not their pointers, so an id that arrives as a string is found as
// well.
std::string CardPattern::getStringName(std::string_view id)
{
    for (const auto& [known, name] : stringNames)
        if (id == known)
            return name;
    return "UNKNOWN PATTERN: " + std::string(id);
}
