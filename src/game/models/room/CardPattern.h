// A winning pattern: the cells of a card that must be covered, which means daubed or free (see Card::coveredCells()).
#pragma once
#include "game/models/CardGrid.h"

class CardPattern {
public:
    // The pattern type ids used by quests and analytics.
    static constexpr const char* BLACKOUT = "blackout";
    static constexpr const char* BIN = "bin"; // the columns B, I and N
    static constexpr const char* NGO = "ngo"; // the columns N, G and O
    static constexpr const char* RAILROAD = "railroad"; // two adjacent rows or columns
    static constexpr const char* LETTER_X = "letterX";
    static constexpr const char* CROSS = "cross";
    static constexpr const char* CRAZY_PYRAMID = "crazyPyramid"; // a triangle from an edge to the centre
    static constexpr const char* CHEVRON = "chevron"; // a V from two corners to the centre
    static constexpr const char* ALL_CORNERS = "allCorners"; // three cells at each corner
    static constexpr const char* FOUR_CORNERS = "fourCorners"; // the corner cells, as a room's only pattern
    static constexpr const char* SMALL_CORNER_X = "smallCornerX"; // an X of five cells at a corner
    static constexpr const char* RECTANGLE = "rectangle"; // a block of 2x2, 3x3, 4x4 or 3x2 cells
    static constexpr const char* DIAGONAL = "diagonal";
    static constexpr const char* COLUMN = "column";
    static constexpr const char* ROWS = "rows";
    static constexpr const char* CORNERS = "corners"; // the corner cells, as part of the standard list

    struct Position {
        int x = 0, y = 0; // column and row, from 0

        bool operator==(const Position&) const = default;
        constexpr int gridIndex() const { return y * CardGrid::SIDE + x; }
    };

    using List = std::vector<CardPattern>;

    explicit CardPattern(std::vector<Position> positions = {}, std::string id = "");
    /// Adds the cells marked "o" in a row-major mask of 25 characters.
    CardPattern& fromString(std::string_view mask);

    /// The pattern's cells.
    const std::vector<Position>& filledPositions() const { return filledPositions_; }
    const std::string& id() const { return id_; }

    /// Returns the number of cells still to be covered.
    int cellsLeft(const CardGrid::Cells& covered) const { return int((cells_ & ~covered).count()); }
    /// An empty pattern is never complete.
    bool isComplete(const CardGrid::Cells& covered) const;

    /// Returns the ids of the completed patterns in list order; by default only the first.
    static std::vector<std::string> complete(
        const List& patterns, const CardGrid::Cells& covered, bool onlyFirst = true);
    /// Returns the fewest cells missing from any of the patterns, or 0 for an empty list.
    static int minCellsLeft(const List& patterns, const CardGrid::Cells& covered);

    /// Returns the winning patterns for a protocol::RoomPattern, or the standard list for an unknown one.
    static List getCardPatternByRoomPattern(int roomPattern);
    static List generateStandardPatternList();
    static List generateBlackoutList();
    static List generate2x2PatternList();
    static List generate3x3PatternList();
    static List generate4x4PatternList();
    /// Blocks of three by two cells.
    static List generateAny6Pack();
    static List generateBinNgoPatternList();
    static List generateRailroadTracks();
    static List generateCross();
    static List generateLetterX();
    static List generateAnyChevronList();
    static List generateAllCorners();
    static List generateCrazyPyramidList();
    static List generateFourCorners();
    static List generateSmallCornerX();

    // The parts of the standard list. Tutorial rounds use them separately.
    /// The two diagonals.
    static List generateTutorialList();
    static List generateRowsList(bool randomizeList = false);
    static List generateColumnsList(bool randomizeList = false);
    static List generateCornersList();

    /// Creates a pattern from each mask (see fromString()), all with the same id.
    static List fromStrings(std::initializer_list<std::string_view> source, const char* id);
    /// Shuffles the list.
    static void randomizeVector(List& list);

    /// Returns the display name, such as "LETTER X".
    static std::string getStringName(std::string_view id);

private:
    void add(Position position);

    std::vector<Position> filledPositions_;
    CardGrid::Cells cells_; // the same cells as a bit set
    std::string id_;
};
