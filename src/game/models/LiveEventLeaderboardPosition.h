// One row of the tournament's leaderboard.
#pragma once
#include "runtime/core/EventDispatcher.h"

class LiveEventLeaderboardPosition : public EventDispatcher {
public:
    /// The hidden flag has changed.
    static constexpr EventType<> CHANGE{"change"};

    /// Creates a dummy: a row without a player.
    LiveEventLeaderboardPosition() = default;
    explicit LiveEventLeaderboardPosition(const protocol::LiveEventLeaderboardPositionMessage& message);
    /// The copy has no league and no level, and is not hidden.
    Ref<LiveEventLeaderboardPosition> copy() const;

    bool dummyPosition() const { return record_.dummy; }

    /// 0 for a row without a player.
    std::uint64_t playerId() const { return record_.playerId; }
    bool ownPosition() const;
    /// The social network id; "0" or empty if there is none.
    const std::string& facebookId() const { return record_.facebookId; }
    /// Empty if the server has sent no avatar for the player.
    const std::string& avatarUrl() const { return record_.avatarUrl; }
    bool hasAvatarSources() const { return hasSocialId() || !record_.avatarUrl.empty(); }
    /// Computer-controlled players have an avatar URL but no social network id.
    bool isBot() const { return !hasSocialId() && !record_.avatarUrl.empty(); }
    std::string fullUserName() const;
    std::uint32_t xpLevel() const { return xpLevel_; }
    /// The league (a range of ranks that share the same rewards); empty if the rank is in none.
    const std::string& league() const { return league_; }

    double score() const { return record_.score; }
    void setScore(double score) { record_.score = score; }
    /// The best rank is 1. A row without a player has rank 0 until setRank() is called.
    int rank() const { return record_.rank; }
    void setRank(int rank) { record_.rank = rank; }

    /// A hidden row takes its space but shows nothing.
    bool hidden() const { return hidden_; }
    void setHidden(bool hidden);

    std::string toString() const;

private:
    struct Record {
        bool dummy = true;
        std::uint64_t playerId = 0;
        std::string facebookId, firstName, lastName, avatarUrl;
        double score = 0;
        int rank = 0;
    };

    bool hasSocialId() const { return !record_.facebookId.empty() && record_.facebookId != "0"; }

    Record record_;
    std::uint32_t xpLevel_ = 0;
    std::string league_;
    bool hidden_ = false;
};
