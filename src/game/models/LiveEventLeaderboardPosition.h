// A place on the tournament's leaderboard, and who stands there.
#pragma once
#include "runtime/core/EventDispatcher.h"

class LiveEventLeaderboardPosition : public EventDispatcher {
public:
    /// It has been hidden, or is no longer.
    static constexpr EventType<> CHANGE{"change"};

    /// Nobody stands there: it fills a gap.
    LiveEventLeaderboardPosition() = default;
    explicit LiveEventLeaderboardPosition(const protocol::LiveEventLeaderboardPositionMessage& message);
    /// The same player on the same place, not hidden.
    Ref<LiveEventLeaderboardPosition> copy() const;

    bool dummyPosition() const { return record_.dummy; }

    /// On the social network; "0" or empty for none.
    const std::string& facebookId() const { return record_.facebookId; }
    /// Of his own picture; empty for none.
    const std::string& avatarUrl() const { return record_.avatarUrl; }
    std::string fullUserName() const;

    double score() const { return record_.score; }
    void setScore(double score) { record_.score = score; }
    /// From 1
    int rank() const { return record_.rank; }
    void setRank(int rank) { record_.rank = rank; }

    /// Keeps its room, but shows nothing.
    bool hidden() const { return hidden_; }
    void setHidden(bool hidden);

private:
    struct Record {
        bool dummy = true;
        std::string facebookId, firstName, lastName, avatarUrl;
        double score = 0;
        int rank = 0;
    };

    Record record_;
    bool hidden_ = false;
};
