// The tournament that runs, and the one after it.
#pragma once
#include "host/Accounts.h"
#include "host/Leaderboard.h"

namespace host {

class LiveEvent {
public:
    /// Goes on with the event that the file names.
    LiveEvent(const DataSet& data, Accounts& accounts, std::string file, std::int64_t now);

    std::uint32_t collectionId() const { return tournament().collection_id(); }
    protocol::LiveEventInfoOkMessage info(const Account& account) const;
    std::int64_t endsAt() const { return std::int64_t(progress_.event_ends_at()); }

    /// Who took part has his result in his account afterwards, and the next event runs.
    void finish(std::int64_t now);
    /// Also for players who did not take part.
    protocol::TournamentResultMessage resultOf(const Account& account) const;

    /// Moves the player so many places up, if any are given, whatever he has earned.
    protocol::LiveEventScoreUpdateOkMessage addScore(Account& account,
        const protocol::LiveEventScoreUpdateMessage& earned, std::optional<int> climb, Dice& dice);
    protocol::LiveEventLeaderboardsOkMessage page(
        const Account& account, const protocol::LiveEventLeaderboardsMessage& request) const;

private:
    void begin(std::uint64_t id, std::int64_t now);
    const Tournament& tournament() const;
    protocol::EventPrizeMessage prize(std::uint32_t rank) const;

    const DataSet& data_;
    Accounts& accounts_;
    std::string file_;
    Progress progress_;
    Leaderboard board_;
    protocol::TournamentResultMessage lastTop_; // of the event before
};

/// Those of the leaderboard, who also play rounds.
constexpr int BOTS = 299;
constexpr int AVATARS = 24; // pictures from avatars/1.png on

/// A player of the machine: an avatar and no social id.
protocol::PlayerMessage makeBot(const DataSet& data, int number);

}
