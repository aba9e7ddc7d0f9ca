// A pattern that wins a round: the places of a card that must be covered.
#pragma once
#include "game/models/CardGrid.h"

class CardPattern {
public:
    // Quests and statistics know the kinds by these names.
    static constexpr const char* BLACKOUT = "blackout";
    static constexpr const char* BIN = "bin";
    static constexpr const char* NGO = "ngo";
    static constexpr const char* RAILROAD = "railroad";
    static constexpr const char* LETTER_X = "letterX";
    static constexpr const char* CROSS = "cross";
    static constexpr const char* CRAZY_PYRAMID = "crazyPyramid";
    static constexpr const char* CHEVRON = "chevron";
    static constexpr const char* ALL_CORNERS = "allCorners";
    static constexpr const char* FOUR_CORNERS = "fourCorners";
    static constexpr const char* SMALL_CORNER_X = "smallCornerX";
    static constexpr const char* RECTANGLE = "rectangle";
    static constexpr const char* DIAGONAL = "diagonal";
    static constexpr const char* COLUMN = "column";
    static constexpr const char* ROWS = "rows";
    static constexpr const char* CORNERS = "corners";

    struct Position {
        int x = 0, y = 0; // column and row, from 0

        bool operator==(const Position&) const = default;
        constexpr int place() const { return y * CardGrid::SIDE + x; }
    };

    using List = std::vector<CardPattern>;

    explicit CardPattern(std::vector<Position> positions = {}, std::string id = "");
    /// Adds the places marked "o" among 25 characters, row by row.
    CardPattern& fromString(std::string_view mask);

    const std::vector<Position>& filledPositions() const { return filledPositions_; }
    const std::string& id() const { return id_; }

    /// How many of its places are still to be covered.
    int placesLeft(const CardGrid::Places& covered) const { return int((places_ & ~covered).count()); }
    /// A pattern without places is never complete.
    bool isComplete(const CardGrid::Places& covered) const;

    /// The kinds of those that are complete, in the order of the list; only the first unless all are wanted.
    static std::vector<std::string> complete(
        const List& patterns, const CardGrid::Places& covered, bool onlyFirst = true);
    /// What is left of the pattern that has come furthest; 0 for an empty list.
    static int minPlacesLeft(const List& patterns, const CardGrid::Places& covered);

    /// What wins in a room of this pattern; the standard list for a number that there is not.
    static List getCardPatternByRoomPattern(int roomPattern);
    static List generateStandardPatternList();
    static List generateBlackoutList();
    static List generate2x2PatternList();
    static List generate3x3PatternList();
    static List generate4x4PatternList();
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

    // For the rounds that teach the game
    static List generateTutorialList();
    static List generateRowsList(bool randomizeList = false);
    static List generateColumnsList(bool randomizeList = false);
    static List generateCornersList();

    static List fromStrings(std::initializer_list<std::string_view> source, const char* id);
    static void randomizeVector(List& list);

    /// As players read it: "LETTER X"
    static std::string getStringName(std::string_view id);

private:
    void add(Position position);

    std::vector<Position> filledPositions_;
    CardGrid::Places places_;
    std::string id_;
};
