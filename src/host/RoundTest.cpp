#include "host/Round.h"

namespace host {

namespace {

    //  1 16 31 46 61
    //  2 17 32 47 62
    //  3 18  - 48 63
    //  4 19 34 49 64
    //  5 20 35 50 65
    Card plainCard()
    {
        Card card;
        for (std::uint32_t row = 0; row < 5; ++row)
            for (std::uint32_t column = 0; column < 5; ++column)
                card.numbers[row * 5 + column] = column * 15 + row + 1;
        card.numbers[FREE_CELL] = 0;
        return card;
    }

    struct Claim {
        const char* about;
        Daubs daubs;
        std::vector<std::uint32_t> called;
        bool wins;
    };

}

TEST(Round, claimNeedsAPatternOfCalledDaubs)
{
    const std::vector<Claim> claims{
        {"a row", {{1, 16, 31, 46, 61}, {}, 0}, {61, 46, 31, 16, 1, 9}, true},
        {"the middle row needs four numbers", {{3, 18, 48, 63}, {}, 0}, {3, 18, 48, 63}, true},
        {"a column", {{16, 17, 18, 19, 20}, {}, 0}, {16, 17, 18, 19, 20}, true},
        {"the falling diagonal", {{1, 17, 49, 65}, {}, 0}, {1, 17, 49, 65}, true},
        {"the rising diagonal", {{61, 47, 19, 5}, {}, 0}, {61, 47, 19, 5}, true},
        {"the corners", {{1, 61, 5, 65}, {}, 0}, {1, 61, 5, 65}, true},
        {"three corners", {{1, 61, 5}, {}, 0}, {1, 61, 5, 65}, false},
        {"daubed but never called", {{1, 16, 31, 46, 61}, {}, 0}, {1, 16, 31, 46}, false},
        {"called but not daubed", {{1, 16, 31, 46}, {}, 0}, {1, 16, 31, 46, 61}, false},
        {"a power-up covers what was not called", {{1, 16, 31, 46}, {61}, 0}, {1, 16, 31, 46}, true},
        {"an instant bingo", {{7}, {}, 17}, {17}, true},
        {"an instant bingo that was not called", {{17}, {}, 17}, {18}, false},
        {"an instant bingo on another card", {{70}, {}, 70}, {70}, false},
        {"the free cell is no instant bingo", {{}, {}, 0}, {}, false},
    };
    for (const Claim& claim : claims)
        EXPECT_EQ(wins(plainCard(), claim.daubs, claim.called), claim.wins) << claim.about;
}

TEST(Round, dealsFiveDistinctNumbersPerColumn)
{
    Dice dice(7);
    for (int deal = 0; deal < 100; ++deal) {
        const Card card = dealCard(1, dice);
        std::set<std::uint32_t> numbers;
        for (std::size_t cell = 0; cell < card.numbers.size(); ++cell) {
            if (cell == FREE_CELL)
                continue;
            EXPECT_EQ((card.numbers[cell] - 1) / 15, cell % 5);
            numbers.insert(card.numbers[cell]);
        }
        EXPECT_EQ(numbers.size(), 24u);
    }
}

}
