/*
 * Feeds replies built from bare rank lists into the leaderboard and checks which rows join it and
 * which ranges it would fetch next. The first test sends two replies and uses the score to tell
 * them apart, so that a replaced row can be seen as well as an added one.
 */
#include "game/models/tournament/LeaderboardPages.h"

#include "game/models/LiveEventLeaderboardPosition.h"

namespace {

using Range = LeaderboardPages::Range;

/// Every row's score is `page`, which tells the replies apart.
protocol::LiveEventLeaderboardsOkMessage reply(
    const std::vector<std::uint32_t>& ranks, int page, int total = 300)
{
    protocol::LiveEventLeaderboardsOkMessage message;
    message.set_total(std::uint64_t(total));
    for (const std::uint32_t rank : ranks) {
        auto* row = message.add_positions();
        row->set_live_event_rank(rank);
        row->set_live_event_score(std::uint64_t(page));
    }
    return message;
}

/// Lists the ranks; those from the second reply have a star.
std::string describe(const LeaderboardPages& pages)
{
    std::string text;
    for (const Ref<Object>& item : pages.positionData()->items()) {
        const auto& row = dynamic_cast<const LiveEventLeaderboardPosition&>(*item);
        text += (text.empty() ? "" : " ") + std::to_string(row.rank()) + (row.score() == 2 ? "*" : "");
    }
    return text;
}

TEST(LeaderboardPagesTest, takesOnlyRowsThatJoinTheList)
{
    // In the sixth case 4 and 7 touch the list, while 2 and 9 are dropped because 3 and 8 are
    // missing. With an empty first reply the list starts at the second one's lowest rank, 3, and
    // the result is 0, as nothing was put in front of existing rows.
    const struct {
        std::vector<std::uint32_t> first, second;
        const char* list;
        int insertedInFront;
    } cases[]{
        {{5, 6}, {3, 4}, "3* 4* 5 6", 2},
        {{5, 6}, {7, 8}, "5 6 7* 8*", 0},
        {{5, 6, 7}, {6}, "5 6* 7", 0},
        {{5, 6}, {4, 5, 6, 7}, "4* 5* 6* 7*", 1},
        {{5, 6}, {1, 2, 3, 8, 9}, "5 6", 0},
        {{5, 6}, {2, 4, 7, 7, 9, 4'000'000'000}, "4* 5 6 7*", 1},
        {{1, 2}, {0}, "1 2", 0},
        {{}, {4, 3, 6}, "3* 4*", 0},
        {{5}, {}, "5", 0},
    };
    for (const auto& each : cases) {
        const auto pages = make<LeaderboardPages>();
        pages->appendToList(reply(each.first, 1));
        EXPECT_EQ(pages->appendToList(reply(each.second, 2)), each.insertedInFront) << each.list;
        EXPECT_EQ(describe(*pages), each.list);
    }
}

TEST(LeaderboardPagesTest, pagesStopAtBothEndsOfTheLeaderboard)
{
    // The total is 300 and a page has 25 rows. From 49 and 50 the previous page is 49 - 25 = 24 to
    // 48, and the next is 51 to 75. From 10 the previous page is cut to start at 1.
    const struct {
        std::vector<std::uint32_t> ranks;
        std::optional<Range> previous, next;
    } cases[]{
        {{}, {}, {}},
        {{1}, {}, Range{2, 26}},
        {{10}, Range{1, 9}, Range{11, 35}},
        {{49, 50}, Range{24, 48}, Range{51, 75}},
        {{300}, Range{275, 299}, {}},
    };
    for (const auto& each : cases) {
        const auto pages = make<LeaderboardPages>();
        pages->appendToList(reply(each.ranks, 1));
        EXPECT_EQ(pages->previousPage(), each.previous) << describe(*pages);
        EXPECT_EQ(pages->nextPage(), each.next) << describe(*pages);
    }
}

}
