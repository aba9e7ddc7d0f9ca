// Pages through the leaderboard dialog's list by dragging it past its ends.
#pragma once
#include "game/models/LiveEventLeaderboardPosition.h"
#include "runtime/controls/List.h"
#include "testing/tap.h"

inline int rankAt(const List* list, int index)
{
    return dynamic_cast<const LiveEventLeaderboardPosition&>(*list->collection()->itemAt(index)).rank();
}

enum class ListEnd { top, bottom };

/// Drags the list past `end` and holds it there while `wait` runs, so that more rows can arrive. The test fails if the
/// new rows move the row that was at the end before. Returns the number of new rows.
inline int pullPast(List* list, ListEnd end, const std::function<void()>& wait)
{
    const bool top = end == ListEnd::top;
    const int length = list->collection()->length();
    const Ref<Object> edge(list->collection()->itemAt(top ? 0 : length - 1));
    list->scrollToPosition(0, top ? 0 : list->maxVerticalScrollPosition());

    const auto at = [&](double pull) {
        return list->localToGlobal(
            {list->bounds().width / 2, list->bounds().height / 2 + (top ? pull : -pull)});
    };
    touchStage(list->stage(), TouchPhase::began, at(0));
    touchStage(list->stage(), TouchPhase::moved, at(20));
    touchStage(list->stage(), TouchPhase::moved, at(100));
    list->validate();
    const double y = list->rowOf(edge)->localToGlobal({}).y;
    wait();
    const View* row = list->rowOf(edge);
    EXPECT_TRUE(row && std::abs(row->localToGlobal({}).y - y) < 0.01) << "the list moved";
    touchStage(list->stage(), TouchPhase::ended, at(100));
    return list->collection()->length() - length;
}
